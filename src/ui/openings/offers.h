#pragma once
#include <memory>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/popups.h"

namespace App {
class Offer;
}

// Each record holds the parameters of a screen that shows an offer. Pass it to openAbove() to open that
// screen.
namespace PlayerView::menus {
// Shows an offer, with or without a time limit.
struct LimitedTimeOffer {
  static constexpr auto menu = MenuType::LimitedTimeOffer;
  std::shared_ptr<App::Offer> offer;
  // "icon" if the player has opened the offer himself, "initial" if it has opened by itself. For statistics.
  std::string OfferContext;
  // PetFirstTimeLTOContent if ShowFirstTimeOffer() opens the offer, otherwise NONE.
  MenuContentType content = MenuContentType::NONE;
};
}  // namespace PlayerView::menus
