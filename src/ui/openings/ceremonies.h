#pragma once
#include "data/config/ui.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/items/item_instance.h"
#include "logic/rewards/reward.h"
#include "ui/openings/opening.h"

// What celebrates, gives or asks for a little time.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

// What the player has won, one prize after the other. It is his when he has seen it, unless he has it
// already: what a server has given is granted at once.
struct Rewards {
  static constexpr auto menu = MenuType::RewardCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<GameLogic::Reward> rewards;
  App::ConfigUi::CeremonyEntries words{};  // above them
  bool granted = false;                    // he has them already
  std::string title, header;               // instead of those words
};
struct RewardWheel {
  static constexpr auto menu = MenuType::RewardWheelCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<GameLogic::Reward> rewards;  // one after another, again and again
  std::shared_ptr<int> stoppedAt = std::make_shared<int>(-1);
};
struct NewRank {
  static constexpr auto menu = MenuType::PlayerLevelUpCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  int ranks = 1;  // that the player has gained at once
};
struct NewItem {
  static constexpr auto menu = MenuType::ItemUnlockCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  GameLogic::ItemInstance item;
};
struct Travel {
  static constexpr auto menu = MenuType::LocationEndCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  bool IsRetirement = false;
  std::string CustomText = {};
};
struct Video {
  static constexpr auto menu = MenuType::FullscreenAdMenu;
  static constexpr auto content = MenuContentType::NONE;
  data::AdCategory category{};  // what it is watched for
  std::shared_ptr<bool> watched = std::make_shared<bool>(false);
};
// A gift, for which the player watches a video.
struct GameBonus {
  static constexpr auto menu = MenuType::GameBonusPopupMenu;
  MenuContentType content = MenuContentType::SingleBonusPopupContent;
  data::AdCategory category{};  // CoinBonus: free
  GameLogic::Reward reward;
};
// What the monsters did while the player was away.
struct WelcomeBack {
  static constexpr auto menu = MenuType::WelcomeBack;
  static constexpr auto content = MenuContentType::NONE;
};
}  // namespace PlayerView::menus
