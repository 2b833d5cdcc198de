#include "devtools/dungeon_maps.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/resource_type.h"
#include "engine/content/resources.h"
#include "engine/screens/canvas.h"
#include "fight/dungeon/dungeon_resources.h"
#include "player/binder.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "screens/map/battle_menu.h"
#include "screens/map/dungeon_cells.h"
#include "screens/map/dungeon_map.h"

namespace DebugView {
DEFINE_COMPONENT(DungeonMaps)

using namespace PlayerView;
using Logic = GameLogic::Binder;

void DungeonMaps::created() {
  GameLogic::LoadRemoteData(resources());
  Logic::DungeonResources = std::make_shared<GameLogic::DungeonResources>();
  Logic::GameState.Player = std::make_shared<GameLogic::Player>();
  GameLogic::Player& player = GameLogic::player();
  player.progress.Rank = 7;
  player.progress.LastCompletedDistrict = 1;
  player.progress.DungeonExplored = {"1", "2"};
  player.progress.DungeonMap = {.LastVisualizedMapNodeUnlockingIndex = 3,
                                .ClaimedRewardIds = {"city_boss_1"}};
}
void DungeonMaps::destroyed() { Logic::GameState = {}; }

void DungeonMaps::firstFrame() {
  if (const auto map = object().findWithin<MapMenu>()) map->refreshMapNodes();
  if (const auto areas = object().findWithin<BattleMenu>()) {
    areas->refreshMapCells();
    layOutCanvasNow(areas->object());
    areas->centerOnLastPlayedMapCell();
  }
  int number = 0;
  for (auto& cell : object().findAllWithin<DungeonCell>()) {
    ++number;
    cell->refresh(std::to_string(number), number < 3);
  }
  std::vector<DungeonEncounterCell::PossibleFind> finds{
      {.isRandom = true}, {.sprite = "armour", .rank = 12, .rankReached = false}};
  for (auto& [id, picture] :
       {std::pair(data::ItemType::Weapon, "weapon"), {data::ItemType::Cloak, "cloak"}}) {
    const GameLogic::Item item = GameLogic::getItems(id).back();
    finds.push_back({.item = item, .sprite = picture, .rarity = item.Rarity()});
  }
  std::ranges::sort(finds, std::less<>());
  const auto cells = object().findAllWithin<DungeonEncounterCell>();
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->initialize(finds[i]);
}
}  // namespace DebugView
