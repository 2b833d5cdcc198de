#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/records/account.h"
#include "ui/openings/opening.h"

// Who the player is, and which of his saved games counts.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct EnterName {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::EnterNamePopupContent;
  std::function<void()> whenNamed = {};  // what he wanted to do
};
struct CloudConflict {
  static constexpr auto menu = MenuType::CloudConflictMenu;
  static constexpr auto content = MenuContentType::ProfileConflictContent;
  online::RemoteUserCloudData server, local;
  std::function<void(bool server)> whenChosen = {};  // never, if he would rather decide later
};
// The way to the player's friends on Facebook. Whoever opens it connects, and says how that ended.
struct Connecting {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FacebookConnectPopupContent;
  std::function<void(bool /*connected*/)> CompletionCallback;
  bool hasNoConnection = false;  // the phone has no network
};
}  // namespace PlayerView::menus
