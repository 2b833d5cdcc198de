#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "ui/news/announcement_system.h"

namespace PlayerView {
// What a URL opens in the game: "ironpace://open/Missions_7" opens the missions. `extraData` is then "7", but
// nothing reads it yet.
struct DeepLinkDefinition {
  DeeplinkAction action{};
  std::string extraData;
};
// Returns the target of the URL; none if it leads to no screen.
std::optional<DeepLinkDefinition> DeepLinkDefinitionFromUrl(std::string_view url);

// Opens a screen when the player has followed a URL that leads to the game. Waits until the game has started.
class DeepLinkNotificationsManager : public Component {
  void enabled() override;
  void onBootFlowComplete();
  void OpenNotificationURL();

  bool m_bootFlowCompleted = false;
};
}  // namespace PlayerView
