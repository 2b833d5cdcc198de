#pragma once
#include <memory>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/popups.h"

namespace App {
class Offer;
}

// Parameters with which openAbove() opens the screen of an offer.
namespace PlayerView::menus {
// Shows an offer that is only valid for a limited time.
struct LimitedTimeOffer {
  static constexpr auto menu = MenuType::LimitedTimeOffer;
  std::shared_ptr<App::Offer> offer;
  std::string OfferContext;  // for statistics: "icon" if the player has opened the offer, else "initial"
  // PetFirstTimeLTOContent for the offer of the first pet, NONE for all other offers.
  MenuContentType content = MenuContentType::NONE;
};
}  // namespace PlayerView::menus
