#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/records/account.h"
#include "ui/openings/opening.h"

// Parameters with which openAbove() opens popups about the player's account.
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
  // Called when the player has chosen one of the two profiles.
  std::function<void(bool isFromCloud)> whenChosen = {};
};
// Says that the game connects with Facebook. Nothing in the game opens it yet.
struct Connecting {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::FacebookConnectPopupContent;
  std::function<void(bool /*connected*/)> CompletionCallback;
  bool hasNoConnection = false;  // the phone is offline
};
}  // namespace PlayerView::menus
