#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/player/monster_instance_data.h"
#include "ui/openings/opening.h"

// The squad, its monsters and what makes them stronger.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct MonsterCollection {
  static constexpr int Monsters = 0, Pets = 1;
  static constexpr auto menu = MenuType::MonsterCollection;
  static constexpr auto content = MenuContentType::NONE;
  int tab = Monsters;
};
struct MonsterProfile {
  static constexpr auto menu = MenuType::MonsterProfile;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> monster;
  bool ShouldAutoEnhance = false;  // with the materials that he has just got
};
// The workshop, over the profile of the monster that needs materials.
struct MonsterCraft {
  static constexpr auto menu = MenuType::MonsterCraft;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> monster;
};
// The panel in which coins become strength, and potions are drunk.
struct Squad {
  static constexpr auto menu = MenuType::SlidingInventoryMenu;
  static constexpr auto content = MenuContentType::SquadBuffsContent;
};
}  // namespace PlayerView::menus
