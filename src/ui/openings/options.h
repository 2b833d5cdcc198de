#pragma once
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/openings/opening.h"

namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Options {
  static constexpr int Settings = 0, Player = 1, Makers = 2, Inbox = 3;
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::OptionsContent;
  int tab = Settings;
};
struct Language {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::LanguagePopupContent;
};
struct Graphics {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::GraphicsPopupContent;
};
struct Credits {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::CreditsPopupContent;
};
}  // namespace PlayerView::menus
