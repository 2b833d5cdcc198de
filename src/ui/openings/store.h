#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/rewards/price.h"
#include "ui/openings/popups.h"

// What can be bought.
namespace PlayerView::menus {
struct Store {
  static constexpr int Goods = 0, Summons = 1;
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::VendorPopupContent;
  int tab = -1;                                     // the store leads to what is new
  std::optional<float> LandingScrollOverride = {};  // how far down the goods: from 1, the top, to 0
  std::function<void()> CloseCallback = {};         // when its close button is pressed
  bool ForceRefreshFOMO = false, ForceRefreshGacha = false;
};
// Something that is sold, before it is paid.
struct Purchase {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  MenuContentType content = MenuContentType::FOMOStorePopupContent;
  std::string title = {}, text, name, picture, overlay = {};
  double amount = 1;
  GameLogic::Price price = {};
  int commonBuffs = 0,
      epicBuffs = 0;  // of a hunt's pack, which has a body of its own: UproarStorePopupContent
  std::function<bool()> isOnSale = [] { return true; };  // the question closes when it is not any more
  std::function<std::string()> lasts = {};               // what runs out soon says how long it is of use
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// What may be in a hunt's pack.
struct HuntPackOdds {
  static constexpr auto menu = MenuType::InfoPopupMenu;  // the pack stays open below
  static constexpr auto content = MenuContentType::UproarOddsContent;
  int AmountCommon = 0, AmountEpic = 0;
};
// Gems for trying what others advertise.
struct Offerwall {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::OfferwallPopupContent;
};
// Something costs more than the player has: so much is missing, and where it comes from. The store has no
// gems.
struct TooDear {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ShopOfferMiniPopupContent;
  GameLogic::Price price;
};
// Gets a fallen squad up again. Whoever opens it does that.
struct Revive {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::FomoMiniPopupContent;
  std::function<void(bool didUse, bool isFree)> UsageCallback;
};
}  // namespace PlayerView::menus
