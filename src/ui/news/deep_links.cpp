#include "ui/news/deep_links.h"

#include <algorithm>

#include "core/root/binder.h"
#include "engine/content/check.h"
#include "platform/device/notifications.h"
#include "view/binder.h"

namespace PlayerView {
namespace {
constexpr std::pair<std::string_view, DeeplinkAction> destinations[] = {
    {"FOMOStore", DeeplinkAction::ShowFOMOStore},
    {"GachaStore", DeeplinkAction::ShowGachaStore},
    {"Missions", DeeplinkAction::ShowMissions}};

std::vector<std::string> allDeepLinks() {
  std::vector<std::string> all;
  for (auto& [page, action] : destinations) all.push_back("ironpace://open/" + std::string(page));
  return all;
}
constexpr std::string_view address = "address in the game";
const bool registeredAtStart =
    registerNames(address, allDeepLinks) &&
    registerNameCheck(address, [](std::string_view url) { return bool(DeepLinkDefinitionFromUrl(url)); });
}  // namespace

std::optional<DeepLinkDefinition> DeepLinkDefinitionFromUrl(std::string_view url) {
  const std::string_view last = url.substr(url.rfind('/') + 1);  // the whole URL if it has no slash
  const size_t end = std::min(last.find('_'), last.size());
  const auto found =
      std::ranges::find(destinations, last.substr(0, end), [](auto& one) { return one.first; });
  if (found == std::end(destinations)) return {};
  return DeepLinkDefinition{found->second, std::string(last.substr(std::min(end + 1, last.size())))};
}

void DeepLinkNotificationsManager::enabled() {
  on(App::Binder::EventBus.OnBootFlowComplete, &DeepLinkNotificationsManager::onBootFlowComplete);
  on(platform::openedLink().OnOpenURL, &DeepLinkNotificationsManager::OpenNotificationURL);
}

void DeepLinkNotificationsManager::onBootFlowComplete() {
  m_bootFlowCompleted = true;
  OpenNotificationURL();
}

void DeepLinkNotificationsManager::OpenNotificationURL() {
  if (!m_bootFlowCompleted) return;
  const auto destination = DeepLinkDefinitionFromUrl(platform::openedLink().takeUrl());
  if (destination) Binder::System<AnnouncementSystem>->SetDeeplinkAction(destination->action);
}
}  // namespace PlayerView
