#pragma once
#include <functional>
#include <vector>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "fight/characters/character_instance.h"
#include "player/rewards/price.h"
#include "player/rewards/reward.h"
#include "ui/openings/opening.h"

// To open a screen for summons or chests, pass one of the structs below to openAbove().
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

// Shows summoned monsters or parts one after the other. Each reward must be one monster, or parts of one.
struct SummonCeremony {
  static constexpr auto menu = MenuType::GachaCeremony;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<GameLogic::Reward> rewards;
};
// Shows how the player's first monster arrives.
struct FirstMonster {
  static constexpr auto menu = MenuType::GachaCeremonyIntro;
  static constexpr auto content = MenuContentType::NONE;
  Ref<GameLogic::CharacterInstance> monster;
};
struct SummonConfirmation {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::GachaConfirmationPopupContent;
  std::function<void()> Callback;
  int SummonMultiplier = 1;
  GameLogic::Price Cost = {};
};
struct SummonOdds {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::GachaOddsPopupContent;
};
// Shows a table of possible prizes, with the chance of each.
struct DropTable {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::GachaInfoPopupContent;
  struct GachaDropVisualInfoRow {
    std::string picture, name;
    int stars = 0;
    float chance = 0;  // from 0 to 1; 1: certain
    bool isGolden = false;
  };
  struct GachaDropVisualInfoSection {
    std::string name, chances;  // the headings of the two columns
    std::vector<GachaDropVisualInfoRow> rows;
  };
  std::vector<GachaDropVisualInfoSection> sections;
};
struct GoldenChest {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::GachaPopupContent;
  GameLogic::Price price = {};
};
}  // namespace PlayerView::menus
