#include "ui/news/deep_links.h"

#include <algorithm>

#include "core/root/binder.h"
#include "platform/device/notifications.h"
#include "view/binder.h"

namespace PlayerView {
std::optional<Destination> DeepLinkDefinitionFromUrl(std::string_view url) {
  constexpr std::pair<std::string_view, DeeplinkAction> destinations[] = {
      {"FOMOStore", DeeplinkAction::ShowFOMOStore},
      {"GachaStore", DeeplinkAction::ShowGachaStore},
      {"Missions", DeeplinkAction::ShowMissions}};
  const std::string_view last = url.substr(url.rfind('/') + 1);  // all of it if there is none
  const size_t end = std::min(last.find('_'), last.size());
  const auto found =
      std::ranges::find(destinations, last.substr(0, end), [](auto& one) { return one.first; });
  if (found == std::end(destinations)) return {};
  return Destination{found->second, std::string(last.substr(std::min(end + 1, last.size())))};
}

void DeepLinkNotificationsManager::enabled() {
  on(App::Binder::EventBus.OnBootFlowComplete, &DeepLinkNotificationsManager::onBootFlowComplete);
  on(platform::openedLink().Arrived, &DeepLinkNotificationsManager::OpenNotificationURL);
}

void DeepLinkNotificationsManager::onBootFlowComplete() {
  m_bootFlowCompleted = true;
  OpenNotificationURL();
}

void DeepLinkNotificationsManager::OpenNotificationURL() {
  if (!m_bootFlowCompleted) return;
  const auto destination = DeepLinkDefinitionFromUrl(platform::openedLink().take());
  if (destination) Binder::System<AnnouncementSystem>->SetDeeplinkAction(destination->action);
}
}  // namespace PlayerView
