#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/rewards/price.h"
#include "ui/openings/popups.h"

// Parameters with which openAbove() opens the store and its popups.
namespace PlayerView::menus {
struct Store {
  static constexpr int Goods = 0, Summons = 1;
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::VendorPopupContent;
  int tab = -1;  // -1: the store decides
  // First scroll position of the list of goods, from 0 (bottom) to 1 (top).
  std::optional<float> LandingScrollOverride = {};
  // Called when the player taps the store's close button, before the store closes.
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
  int commonBuffs = 0, epicBuffs = 0;  // how many buffs a pack for a hunt contains; 0 for other goods
  // Returns whether the goods can still be bought. If not, the popup closes.
  std::function<bool()> isOnSale = [] { return true; };
  // Returns a text that says how long the goods can still be used.
  std::function<std::string()> lasts = {};
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// Shows how many common and epic buffs are in a pack that is sold during a hunt.
struct HuntPackOdds {
  // Must differ from Purchase::menu, because that popup stays open below.
  static constexpr auto menu = MenuType::InfoPopupMenu;
  static constexpr auto content = MenuContentType::UproarOddsContent;
  int AmountCommon = 0, AmountEpic = 0;
};
// Tells the player that he can earn gems by trying other apps.
struct Offerwall {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::OfferwallPopupContent;
};
// Says how much the player lacks for a price, and where to get it.
struct TooDear {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ShopOfferMiniPopupContent;
  GameLogic::Price price;
};
// Offers to revive a defeated squad.
struct Revive {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::FomoMiniPopupContent;
  // If `didUse` is true, the player has accepted the offer, and the caller has to revive the squad.
  std::function<void(bool didUse, bool isFree)> UsageCallback;
};
}  // namespace PlayerView::menus
