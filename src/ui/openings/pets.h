#pragma once
#include <string>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/opening.h"

namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Pets {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::PetPopupContent;
};
struct PetInfo {
  static constexpr auto menu = MenuType::InfoPopupMenu;
  static constexpr auto content = MenuContentType::PetInfoPopupContent;
  std::string PetIdentifier;
};
}  // namespace PlayerView::menus
