#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "ui/news/announcement_system.h"

namespace PlayerView {
// The screen that a URL opens in the game.
struct Destination {
  DeeplinkAction action{};
  std::string extraData;  // for example "7" in "ironpace://open/Missions_7"
};
// Returns the target of the URL; none if it leads to no screen.
std::optional<Destination> DeepLinkDefinitionFromUrl(std::string_view url);

// Opens a screen when the player has followed a URL that leads to the game.
class DeepLinkNotificationsManager : public Component {
  void enabled() override;
  void onBootFlowComplete();
  void OpenNotificationURL();

  bool m_bootFlowCompleted = false;
};
}  // namespace PlayerView
