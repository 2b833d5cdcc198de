#include "fight/dungeon/active_dungeon.h"

#include <algorithm>
#include <cmath>
#include <limits>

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
#include "player/profile/districts.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
// Returns how many times as much health the district's weakest defenders would have as m_mostBlows allows; 1
// if they do not have too much.
double weaknessOfDefenders(const data::MapData& map, int district) {
  const auto leader = activeMonster();
  if (map.m_mostBlows <= 0 || !leader || !leader->Data()) return 1;
  double least = std::numeric_limits<double>::infinity();
  for (auto& group : map.m_groupIds) {
    for (auto& [type, quantity] : tableRow<data::EnemyGroupsDatabase>(group)->m_groups) {
      const EnemyInstanceData defender(*Binder::CharacterResources->getResource(type),
                                       {.level = district, .difficulty = map.m_difficultyMultiplier});
      least = std::min(least, defender.GetPermanentStat(data::BaseStat::MaxHealth));
    }
  }
  // Leave out the effects of skills: they can end before the district is won.
  const double blow = leader->Data()->GetFinalStat(data::BaseStat::AttackDamage, {}, true);
  return std::max(1., least / (map.m_mostBlows * blow));
}
}  // namespace

void ActiveDungeon::setDistrict(int district) {
  const Player& player = GameLogic::player();
  Floor = district;
  DungeonId = App::ConfigDungeons::ADVENTURE_DUNGEON_GROUP.getDungeonIdForFloor(district);
  DistrictData = GetMapDataForDistrict(player, district);
  DefenderWeakness = weaknessOfDefenders(*DistrictData, district);
  DistrictType = getDistrictType(player, district);
  MoodId = getDistrictMood(player, district);
  HasCityBoss = isBossFloor() && DoesDistrictHaveACityBoss(player, district);
  BossId = getBossIdForDistrict(player, district);
  BossesKilled = 0;
  VisualizableBossRewards = {};
  Modifiers.clear();
}

// With this formula, simulated players needed as long for a district as with fewer, stronger defenders. Many
// of the additional defenders fall together, and the monster has to walk to them in any case.
double ActiveDungeon::crowd() const { return std::sqrt(DefenderWeakness); }

int ActiveDungeon::GetNumberOfEnemiesKilledToProgress() const {
  return isTutorialDungeon() ? App::ConfigTutorials::TUTORIAL_REQUIRED_MINION_KILLS_UNTIL_BOSS_SUMMON
                             : int(std::lround(DistrictData->m_groupsRequiredToProgress * crowd()));
}

int ActiveDungeon::getRemainingMinionKillsUntilFloorCompletion() const {
  const Progress& progress = player().progress;
  if (Floor == progress.LastCompletedDistrict) return 0;
  return std::max(0, GetNumberOfEnemiesKilledToProgress() - progress.MinionsKilledSinceLastRoomCompletion);
}

bool ActiveDungeon::isBossFloor() const { return DistrictData->m_isBossLevel; }

bool ActiveDungeon::isEliteBossFloor() const {
  const auto* dungeon = Binder::DungeonResources ? Binder::DungeonResources->getResource(DungeonId) : nullptr;
  return isBossFloor() && dungeon && dungeon->EliteTag;
}

bool ActiveDungeon::canManuallySummonFloorBoss() const {
  return isBossFloor() &&
         (App::ConfigApp::CHEAT_BOSS_ALWAYS_SUMMONABLE || getRemainingMinionKillsUntilFloorCompletion() == 0);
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
