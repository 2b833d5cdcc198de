#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "ui/news/announcement_system.h"

namespace PlayerView {
// Where an address leads by which the phone has opened the game: "ironpace://open/Missions_7" to the
// missions, with "7" for them.
struct Destination {
  DeeplinkAction action{};
  std::string extraData;
};
std::optional<Destination> DeepLinkDefinitionFromUrl(std::string_view url);  // none: nowhere

// Follows these addresses once the game is up; what comes earlier waits.
class DeepLinkNotificationsManager : public Component {
  void enabled() override;
  void onBootFlowComplete();
  void OpenNotificationURL();

  bool m_bootFlowCompleted = false;
};
}  // namespace PlayerView
