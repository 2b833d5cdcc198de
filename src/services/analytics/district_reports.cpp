#include "services/analytics/district_reports.h"

#include "engine/fields/fields.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/events/gameplay_events.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "services/analytics/analytics.h"
#include "services/analytics/money.h"

namespace Service {
using GameLogic::player, GameLogic::Room, GameLogic::RoomEndCondition;

namespace {
ENUM(BossFightResult, Win, Lose, Forfeit)

std::string joined(std::initializer_list<std::string> parts) {
  std::string all;
  for (auto& part : parts) all += (&part == parts.begin() ? "" : "_") + part;
  return all;
}

// Returns value(stat) for attack, health and skills as one text, such as "4,2,0".
template <class F>
std::string joinSquadStats(F value) {
  using enum data::BaseStat;
  return value(AttackDamage) + "," + value(MaxHealth) + "," + value(SkillDamage);
}

void addHunt(AnalyticEvent& event, const online::BossHuntEventModel& hunt) {
  std::string rules = hunt.Data.BossHuntId;
  const std::string_view common = "boss_hunt_";
  for (size_t at; (at = rules.find(common)) != rules.npos;) rules.erase(at, common.size());
  const auto& table = hunt.LeaderboardState;
  int milestones = 0;
  if (hunt.Data.MilestoneTargetId > 0) {
    for (auto& milestone : GameLogic::BossHuntEventUtils::milestonesOf(hunt))
      milestones += milestone.bosses <= table.UserEntry.Score;
  }
  event.add("BossHuntDistrict", player().progress.LastCompletedDistrict + 1)
      .add("LTEID", joined({hunt.Data.MonsterId, rules, std::to_string(hunt.Data.EventID)}))
      .add("LeaderboardRank", table.UserEntry.Rank)
      .add("MilestoneCompleted", milestones);
  if (table.SubPartition) event.add("LeaderboardSet", *table.SubPartition);
  std::string buffs;
  int place = 0;
  for (auto& buff : hunt.allBuffs()) {
    buffs += (place == 0 ? "" : ",") + joined({std::to_string(place), std::string(nameOf(buff.BuffRarity)),
                                               std::to_string(buff.BuffLevel)});
    ++place;
  }
  event.add("Buff", buffs);
}

void addResult(AnalyticEvent& event, const Room& room, bool allEnemiesKilled) {
  const bool isBossFight = room.MainBossSummoned && GameLogic::activeRun()->isBossFloor();
  const bool isStreetWon = allEnemiesKilled && !isBossFight;
  const auto how = isStreetWon ? RoomEndCondition::NORMAL_COMPLETION : room.EndCondition;
  const auto result = how == RoomEndCondition::FAIL           ? BossFightResult::Lose
                      : how == RoomEndCondition::BOSS_FORFEIT ? BossFightResult::Forfeit
                                                              : BossFightResult::Win;
  event.add("LevelType", isBossFight ? "BossFight" : "Normal").add("Result", nameOf(result));
  if (result != BossFightResult::Win || isStreetWon)
    event.add("ov:LevelEnds", player().progress.LastCompletedDistrict + 2);
}

void addMonsters(AnalyticEvent& event) {
  const auto& used = player().tracking.level.MonstersUsed;
  std::string levels, deaths, times;
  for (auto& [id, use] : used) {
    const std::string between = id == used.rbegin()->first ? "" : ",";
    const auto* monster = player().collection.GetOwnedMonsterById(id);
    const int level = monster ? monster->Level : 0, step = monster ? monster->EvoEnhancement() : 0;
    levels += joined({id, std::to_string(level), std::to_string(step)}) + between;
    if (use.Deaths > 0) deaths += joined({id, std::to_string(use.Deaths)}) + between;
    if (use.SecondsSpent >= 1) times += joined({id, std::to_string(int64_t(use.SecondsSpent))}) + between;
  }
  event.add("MonsterUsedLevel", levels).add("DeathCount", deaths).add("TimePerMonster", times);
}
}  // namespace

void DistrictReports::enabled() {
  on(GameLogic::combatEvents().CharacterKilled, &DistrictReports::onKill);
  on(GameLogic::combatEvents().BuildingDestroyed, &DistrictReports::onBuildingDestroyed);
  on(GameLogic::combatEvents().PropDestroyed, &DistrictReports::onPropDestroyed);
  on(GameLogic::combatEvents().PlayerActiveCharacterSwitched, &DistrictReports::onCharacterSwitched);
  on(GameLogic::gameplayEvents().GameplayStarted, &DistrictReports::onGameplayStarted);
  on(GameLogic::flowEvents().FloorProgression, &DistrictReports::startMeasuringDistrict);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &DistrictReports::onGameplayStateChanged);
  on(GameLogic::gameplayEvents().AllEnemiesKilled, &DistrictReports::onAllEnemiesKilled);
  on(GameLogic::gameplayEvents().RoomCompleted, &DistrictReports::onRoomCompleted);
}

void DistrictReports::onKill(const GameLogic::Kill& kill) {
  const auto& fallen = *kill.target;
  auto& tracking = player().tracking;
  if (fallen.IsMonster && fallen.MonsterInstanceData)
    tracking.OnPlayerCharacterDied(fallen.MonsterInstanceData->Id());
  tracking.level.EnemiesKilled += !fallen.IsPlayerCharacter;
}
void DistrictReports::onBuildingDestroyed(Ref<SceneObject>) { ++player().tracking.level.BuildingsDestroyed; }
void DistrictReports::onPropDestroyed(Ref<SceneObject>) { ++player().tracking.level.PropsDestroyed; }

void DistrictReports::onCharacterSwitched(GameLogic::Fighter now) {
  if (now && now->MonsterInstanceData)
    player().tracking.OnChangeMonster(now->MonsterInstanceData->Id(), clock().unscaledTime);
}

// Begins to measure the time of the new district. A run can go on through several districts.
void DistrictReports::startMeasuringDistrict() {
  const auto fighter = GameLogic::activeMonster();
  const bool isMonster = fighter && fighter->MonsterInstanceData;
  player().tracking.GameplayStart(isMonster ? fighter->MonsterInstanceData->Id() : "", clock().unscaledTime);
}

void DistrictReports::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::BOSS_FIGHT) player().tracking.ResetDeathCount(clock().unscaledTime);
}

void DistrictReports::onAllEnemiesKilled(Ref<Room> room) { sendLevelEnd(*room, true); }

void DistrictReports::onRoomCompleted(Ref<Room> room) {
  auto& tracking = player().tracking;
  const int floor = GameLogic::activeRun()->Floor;
  const bool isLost = room->EndCondition == RoomEndCondition::FAIL;
  const bool isForfeit = room->EndCondition == RoomEndCondition::BOSS_FORFEIT;
  if (isLost && room->MainBossSummoned) {
    const bool isSame = std::exchange(tracking.LastFailedBossFightFloor, floor) == floor;
    tracking.LostToSameBossInARowCount = isSame ? tracking.LostToSameBossInARowCount + 1 : 1;
  }
  tracking.level.KilledByMinions += isLost && !room->MainBossSummoned;
  tracking.level.BossFightsLost += isForfeit || (isLost && room->MainBossSummoned);
  tracking.level.ActiveFloorCompletions += !isLost && !isForfeit;
  sendLevelEnd(*room, false);
}

void DistrictReports::sendLevelEnd(const Room& room, bool allEnemiesKilled) {
  const double now = clock().unscaledTime;
  auto& tracking = player().tracking;
  tracking.RoomEnded(now);
  SendPlayerProgressEvent();

  const GameLogic::Player& player = GameLogic::player();
  const auto& level = tracking.level;
  AnalyticEvent event{EventIDs::LEVEL_END};
  event.add("Mode", player.IsInBossHunt() ? "Bosshunt" : "Campaign");
  if (const auto hunt = GameLogic::BossHuntEventUtils::huntOf(player)) addHunt(event, *hunt);
  event.add("IsBerserkCandy", int(player.squad.BerserkActive))
      .add("IsAutobrawl", int(player.settings.AutoSummonBosses))
      .add("SquadStats",
           joinSquadStats([&](auto stat) { return std::to_string(player.squad.Stats.GetStatLevel(stat)); }))
      .add("CategoryBonus", joinSquadStats([&](auto stat) {
             return Json(float(GameLogic::MonsterUtils::GetSquadMultipler(player, stat))).text();
           }));
  addResult(event, room, allEnemiesKilled);
  addMonsters(event);
  event.add("TimeTaken", tracking.GameplayDuration(now))
      .add("Destruction",
           joined({std::to_string(level.PropsDestroyed), std::to_string(level.BuildingsDestroyed),
                   std::to_string(level.EnemiesKilled)}));
  if (const auto pet = player.squad.ActivePet; pet && pet->Character)
    event.add("PetsUsed", pet->Character->Id);
  send(std::move(event));
  tracking.clearPlayerProgressFields(player.squad.Stats);
}
}  // namespace Service
