#pragma once
#include <memory>
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/popups.h"

namespace App {
class Offer;
}

// What is offered for a short time.
namespace PlayerView::menus {
// It comes when everything else is closed.
struct LimitedTimeOffer {
  static constexpr auto menu = MenuType::LimitedTimeOffer;
  std::shared_ptr<App::Offer> offer;
  std::string OfferContext;                         // "initial", or "icon" if the player has asked for it
  MenuContentType content = MenuContentType::NONE;  // PetFirstTimeLTOContent: a pet comes in person
};
}  // namespace PlayerView::menus
