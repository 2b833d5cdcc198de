#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/characters/monster_instance_data.h"
#include "ui/openings/opening.h"

// Parameters of screens for the squad and its monsters. To open a screen, pass its struct to openAbove().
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
  // True if the player has just bought materials for this monster. The screen then tries at once to evolve
  // the monster.
  bool ShouldAutoEnhance = false;
};
// Opens the workshop, where the player makes materials for this monster.
struct MonsterCraft {
  static constexpr auto menu = MenuType::MonsterCraft;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::MonsterInstanceData> monster;
};
// Opens the panel in which the player raises squad stats, buys squad perks and uses frenzy potions.
struct Squad {
  static constexpr auto menu = MenuType::SlidingInventoryMenu;
  static constexpr auto content = MenuContentType::SquadBuffsContent;
};
}  // namespace PlayerView::menus
