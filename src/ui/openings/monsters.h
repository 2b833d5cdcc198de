#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/player/monster_instance_data.h"
#include "ui/openings/opening.h"

// Parameters with which openAbove() opens the screens for monsters.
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
  bool ShouldAutoEnhance = false;  // true: the monster evolves as soon as the screen opens
};
// Opens the workshop, where the player makes materials for this monster.
struct MonsterCraft {
  static constexpr auto menu = MenuType::MonsterCraft;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> monster;
};
// Opens the panel for squad stats, squad perks and the frenzy potion.
struct Squad {
  static constexpr auto menu = MenuType::SlidingInventoryMenu;
  static constexpr auto content = MenuContentType::SquadBuffsContent;
};
}  // namespace PlayerView::menus
