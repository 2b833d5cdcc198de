#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/rewards/price.h"
#include "ui/openings/popups.h"

// Parameters of the store and of several popups. To open one of these screens, pass its struct to
// openAbove().
namespace PlayerView::menus {
struct Store {
  static constexpr int CONTENT_TAB_VENDOR_INDEX = 0, CONTENT_TAB_GACHA_INDEX = 1;
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::VendorPopupContent;
  int tab = -1;  // -1: the store decides
  // The scroll position at which the list of goods opens, from 0 (bottom) to 1 (top). None: the store
  // decides.
  std::optional<float> LandingScrollOverride = {};
  // Called when the player taps the store's close button, just before the store closes.
  std::function<void()> CloseCallback = {};
  bool ForceRefreshFOMO = false, ForceRefreshGacha = false;
};
// Asks the player to confirm a purchase.
struct Purchase {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  MenuContentType content = MenuContentType::FOMOStorePopupContent;
  std::string title = {}, text, name, picture, overlay = {};
  double amount = 1;
  GameLogic::Price price = {};
  // How many common and epic buffs the player gets if he buys a pack of buffs for a hunt. 0 for other goods.
  int commonBuffs = 0, epicBuffs = 0;
  // Returns whether the goods can still be bought. If not, the popup closes.
  std::function<bool()> isOnSale = [] { return true; };
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// Shows how many common and epic buffs are in a pack that is sold during a hunt.
struct HuntPackOdds {
  // Must differ from the menu type of Purchase, which stays open below: each type can be open only once.
  static constexpr auto menu = MenuType::InfoPopupMenu;
  static constexpr auto content = MenuContentType::UproarOddsContent;
  int AmountCommon = 0, AmountEpic = 0;
};
// A notice shown before the offerwall, a list of apps that earn the player gems. The caller opens the
// offerwall.
struct Offerwall {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::OfferwallPopupContent;
};
// A popup that says how much the player lacks for a price, and where to get it.
struct TooDear {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ShopOfferMiniPopupContent;
  GameLogic::Price price;
};
// Offers to revive the defeated squad. The popup only reports the answer: its caller has to revive the squad.
struct Revive {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::FomoMiniPopupContent;
  std::function<void(bool didUse, bool isFree)> UsageCallback;
};
}  // namespace PlayerView::menus
