#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/records/account.h"
#include "ui/openings/opening.h"

// Each record holds the parameters of a popup about the player's name or account. Pass it to openAbove() to
// open that screen.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct EnterName {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::EnterNamePopupContent;
  // Called when the player has a name, to continue what he wanted to do.
  std::function<void()> whenNamed = {};
};
struct CloudConflict {
  static constexpr auto menu = MenuType::CloudConflictMenu;
  static constexpr auto content = MenuContentType::ProfileConflictContent;
  online::RemoteUserCloudData server, local;
  // Called when the player has chosen a profile. `server`: whether he chose the server's profile, not the one
  // of this device. Not called if he postpones the choice.
  std::function<void(bool server)> whenChosen = {};
};
// Shows the progress of connecting the game with Facebook. The caller makes the connection. Nothing in the
// game opens this popup yet.
struct Connecting {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FacebookConnectPopupContent;
  std::function<void(bool /*connected*/)> CompletionCallback;
  bool hasNoConnection = false;  // the phone is offline
};
}  // namespace PlayerView::menus
