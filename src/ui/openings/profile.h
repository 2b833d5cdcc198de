#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/records/account.h"
#include "ui/openings/opening.h"

// Parameters of popups about the player's name or account. To open a popup, pass its struct to openAbove().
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
  // Called when the player has chosen between the profile in the phone's cloud and that of this device.
  std::function<void(bool keepsCloudProfile)> whenChosen = {};
};
// Shows the progress while the caller connects the game with Facebook. Nothing in the game opens it yet.
struct Connecting {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FacebookConnectPopupContent;
  std::function<void(bool /*connected*/)> CompletionCallback;
  bool hasNoConnection = false;  // the phone is offline
};
}  // namespace PlayerView::menus
