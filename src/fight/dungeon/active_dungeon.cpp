#include "fight/dungeon/active_dungeon.h"

#include <algorithm>
#include <cmath>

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
void ActiveDungeon::setDistrict(int district) {
  const Player& player = GameLogic::player();
  Floor = district;
  DungeonId = App::ConfigDungeons::ADVENTURE_DUNGEON_GROUP.getDungeonIdForFloor(district);
  DistrictData = DistrictUtils::GetMapDataForDistrict(player, district);
  DistrictType = DistrictUtils::getDistrictType(player, district);
  MoodId = DistrictUtils::getDistrictMood(player, district);
  HasCityBoss = isBossFloor() && DistrictUtils::DoesDistrictHaveACityBoss(player, district);
  BossId = DistrictUtils::getBossIdForDistrict(player, district);
  BossesKilled = 0;
  VisualizableBossRewards = {};
  Modifiers.clear();
}

int ActiveDungeon::GetNumberOfEnemiesKilledToProgress() const {
  return isTutorialDungeon() ? App::ConfigTutorials::TUTORIAL_REQUIRED_MINION_KILLS_UNTIL_BOSS_SUMMON
                             : int(DistrictData->m_groupsRequiredToProgress);
}

int ActiveDungeon::getRemainingMinionKillsUntilFloorCompletion() const {
  const Progress& progress = player().progress;
  if (Floor == progress.LastCompletedDistrict) return 0;
  return std::max(0, GetNumberOfEnemiesKilledToProgress() - progress.MinionsKilledSinceLastRoomCompletion);
}

bool ActiveDungeon::isBossFloor() const { return DistrictData->m_isBossLevel; }

bool ActiveDungeon::isEliteBossFloor() const {
  const auto* dungeon = Binder::DungeonResources ? Binder::DungeonResources->getResource(DungeonId) : nullptr;
  return App::ConfigMeta::ELITE_BOSSES_ENABLED && isBossFloor() && dungeon && dungeon->EliteTag;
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
