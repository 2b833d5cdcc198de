#include "fight/dungeon/active_dungeon.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "data/balance/config_meta.h"
#include "data/config/app.h"
#include "data/config/dungeons.h"
#include "data/config/tutorials.h"
#include "data/world/maps.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/character_resources.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/dungeon/dungeon_resources.h"
#include "player/binder.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
// Returns the health, from the tables, of the strongest defender in each group.
std::vector<double> strongestOfGroups(const data::MapData& map, int district) {
  std::vector<double> strongest;
  for (auto& id : map.m_groupIds) {
    double& most = strongest.emplace_back();
    for (auto& [type, quantity] : tableRow<data::EnemyGroupsDatabase>(id)->m_groups) {
      const EnemyInstanceData defender(*Binder::CharacterResources->getResource(type),
                                       {.level = district, .difficulty = map.m_difficultyMultiplier});
      most = std::max(most, defender.GetPermanentStat(data::BaseStat::MaxHealth));
    }
  }
  return strongest;
}

// Returns how many times as many defenders must come, so that the district takes as long as with the health
// from the tables.
double crowdFor(double mostHealth, const std::vector<double>& strongestOfGroups) {
  // With this exponent, simulated players get as far in a week as with the health from the tables. It is less
  // than 1, because many of the additional defenders fall together. `most` lets most late districts take
  // about half a minute; with 12, they took twice as long.
  constexpr double exponent = 0.4, most = 8;
  double fromTables = 0, adapted = 0;
  for (const double health : strongestOfGroups) {
    fromTables += health;
    adapted += std::min(health, mostHealth);
  }
  return adapted > 0 ? std::min(std::pow(fromTables / adapted, exponent), most) : 1;
}

// Computes how much health the district's defenders have at most, and how many must be defeated. Both depend
// on the attack of the squad's leader, so that no defender stops it for long.
void adaptDefenders(ActiveDungeon& run) {
  run.MostHealthOfDefenders = std::numeric_limits<double>::infinity();
  run.Crowd = 1;
  const data::MapData& map = *run.DistrictData;
  const auto leader = activeMonster();
  if (map.m_mostBlows <= 0 || map.m_groupIds.empty() || !leader || !leader->Data()) return;
  const bool isKnown = DistrictUtils::wasWonBefore(player(), run.Floor);
  // Leave out the effects of skills: they can end before the district is won.
  const double blow = leader->Data()->GetFinalStat(data::BaseStat::AttackDamage, {}, true);
  run.MostHealthOfDefenders = isKnown ? blow : map.m_mostBlows * blow;
  run.Crowd = isKnown ? double(map.m_shareIfKnown)
                      : crowdFor(run.MostHealthOfDefenders, strongestOfGroups(map, run.Floor));
}

// Returns how many kills the district asks for before it is won, or before the player can call its boss. In a
// crowd, several defenders count as one kill.
int killsNeeded(const ActiveDungeon& run) {
  return run.isTutorialDungeon() ? App::ConfigTutorials::TUTORIAL_REQUIRED_MINION_KILLS_UNTIL_BOSS_SUMMON
                                 : int(run.DistrictData->m_groupsRequiredToProgress);
}
// Returns how many defenders have to fall until they count as so many kills.
int defendersFor(double kills, double crowd) {
  // Such a small part of a kill comes from rounding. It must not ask for one more defender.
  constexpr double rounding = 1e-6, most = 1e9;
  return int(std::ceil(std::min(kills * crowd, most) - rounding));
}
}  // namespace

void ActiveDungeon::setDistrict(int district) {
  const Player& player = GameLogic::player();
  Floor = district;
  DungeonId = App::ConfigDungeons::ADVENTURE_DUNGEON_GROUP.getDungeonIdForFloor(district);
  DistrictData = DistrictUtils::GetMapDataForDistrict(player, district);
  adaptDefenders(*this);
  DistrictType = DistrictUtils::getDistrictType(player, district);
  MoodId = DistrictUtils::getDistrictMood(player, district);
  IsBossSkipped = DistrictUtils::isBossSkipped(player, district);
  HasCityBoss = isBossFloor() && DistrictUtils::DoesDistrictHaveACityBoss(player, district);
  BossId = DistrictUtils::getBossIdForDistrict(player, district);
  BossesKilled = 0;
  VisualizableBossRewards = {};
  Modifiers.clear();
}

int ActiveDungeon::GetNumberOfEnemiesKilledToProgress() const {
  return defendersFor(killsNeeded(*this), Crowd);
}

int ActiveDungeon::getRemainingMinionKillsUntilFloorCompletion() const {
  const Progress& progress = player().progress;
  if (Floor == progress.LastCompletedDistrict) return 0;
  const double left = killsNeeded(*this) - progress.MinionsKilledSinceLastRoomCompletion;
  return std::max(0, defendersFor(left, Crowd));
}

bool ActiveDungeon::isBossFloor() const { return DistrictData->m_isBossLevel && !IsBossSkipped; }

bool ActiveDungeon::isEliteBossFloor() const {
  const auto* dungeon = Binder::DungeonResources ? Binder::DungeonResources->getResource(DungeonId) : nullptr;
  return isBossFloor() && dungeon && dungeon->EliteTag;
}

bool ActiveDungeon::canManuallySummonFloorBoss() const {
  return isBossFloor() &&
         (App::ConfigApp::CHEAT_BOSS_ALWAYS_SUMMONABLE || getRemainingMinionKillsUntilFloorCompletion() == 0);
}

bool ActiveDungeon::isBossUncalled() const {
  const Player& player = GameLogic::player();
  return player.squad.BerserkActive || player.settings.AutoSummonBosses;
}

bool ActiveDungeon::hasDungeonModifier(data::DungeonModifierType type) const {
  return std::ranges::count(Modifiers, type) > 0;
}

double ActiveDungeon::getCurrentRevivePrice() const {
  return App::ConfigMeta::REVIVE_PRICE_BASE +
         App::ConfigMeta::REVIVE_PRICE_INCREMENT * NumberOfPaidRevivesUsed;
}

bool ActiveDungeon::IsDead() const {
  return std::ranges::all_of(player().squad.CharacterInstances,
                             [](auto& character) { return !character || character->IsDead; });
}

bool ActiveDungeon::roomCompletionConditionSatisfied() const {
  if (ActiveRoom->CompletionTriggered || CurrentGameplayState != GameplayState::ACTION) return false;
  if (IsDead()) return true;
  if (!isBossFloor()) return getRemainingMinionKillsUntilFloorCompletion() == 0;
  return ActiveRoom->MainBossSummoned && BossesKilled > 0 && ActiveRoom->numberOfBossesAlive() == 0;
}

bool isFighting() {
  const auto run = activeRun();
  return run && run->ActiveRoom && run->CurrentGameplayState == GameplayState::ACTION;
}

const App::ConfigDungeonModifiers::DungeonModifier* activeModifier(data::DungeonModifierType type) {
  const auto run = activeRun();
  if (!run || !run->hasDungeonModifier(type)) return nullptr;
  return &App::ConfigDungeonModifiers::MODIFIERS(type);
}

Ref<ActiveDungeon> activeRun() {
  return Binder::GameState.ActiveDungeon ? Ref(*Binder::GameState.ActiveDungeon) : Ref<ActiveDungeon>();
}
Ref<Room> activeRoom() {
  const auto run = activeRun();
  return run && run->ActiveRoom ? Ref(*run->ActiveRoom) : Ref<Room>();
}
}  // namespace GameLogic
