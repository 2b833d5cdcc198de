#pragma once
#include "data/config/ui.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/items/item_instance.h"
#include "player/rewards/reward.h"
#include "ui/openings/opening.h"

// Each struct in this file holds the parameters of one screen. To open the screen, pass the struct to
// openAbove().
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

// Shows the prizes one after the other. Then gives them to the player, unless `granted` is true.
struct Rewards {
  static constexpr auto menu = MenuType::RewardCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<GameLogic::Reward> rewards;
  App::ConfigUi::CeremonyEntries words{};  // chooses the standard texts above the prizes
  // The player has these prizes already, for example because the server has granted them.
  bool granted = false;
  // The texts above the prizes. If `title` is empty, the ceremony shows standard texts in their place.
  std::string title, header;
};
// Shows a chest. The player gets the reward when he opens it.
struct RewardWheel {
  static constexpr auto menu = MenuType::RewardWheelCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  GameLogic::Reward reward;
};
struct NewRank {
  static constexpr auto menu = MenuType::PlayerLevelUpCeremonyMenu;
  static constexpr auto content = MenuContentType::NONE;
  int ranks = 1;  // how many ranks the player has gained at once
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
  // The kind of gift for which the player watches the video.
  data::AdCategory category{};
  std::shared_ptr<bool> watched = std::make_shared<bool>(false);
};
// Offers a gift. The player has to watch a video for it, unless its category is CoinBonus.
struct GameBonus {
  static constexpr auto menu = MenuType::GameBonusPopupMenu;
  MenuContentType content = MenuContentType::SingleBonusPopupContent;
  data::AdCategory category{};  // the kind of gift; only CoinBonus needs no video
  GameLogic::Reward reward;
};
// Shows what the monsters have earned while the player was away.
struct WelcomeBack {
  static constexpr auto menu = MenuType::WelcomeBack;
  static constexpr auto content = MenuContentType::NONE;
};
}  // namespace PlayerView::menus

namespace PlayerView {
// Shows rewards that the player has already, and waits until he has seen them. Shows nothing if there are
// none.
Routine<> showGrantedRewards(std::vector<GameLogic::Reward>, App::ConfigUi::CeremonyEntries words = {});
}  // namespace PlayerView
