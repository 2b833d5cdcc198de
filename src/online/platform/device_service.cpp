#include "online/platform/device_service.h"

#include "online/platform/trivane_manager.h"
#include "platform/device/notifications.h"
#include "platform/device/parameters.h"

namespace backend {
namespace {
constexpr const char* idType = "odin1_id";
}  // namespace

DeviceService::DeviceService(TrivaneManager& manager)
    : m_manager(manager),
      m_onLogin(
          manager.users.LoginChanged.connect([this](const User* user) { registerDeviceIfLoggedIn(user); })),
      m_onPushToken(platform::pushNotifications().DeviceRegistered.connect([this](const std::string&) {
        if (m_registered) registerPushToken();
      })) {}

void DeviceService::registerDeviceIfLoggedIn(const User* user) {
  if (!user || !user->IsAuthenticated()) return;
  const auto& device = platform::parameters();
  const Json arguments =
      Json::Object{{"device_id_type", idType},         {"device_identifier", device.UDID},
                   {"device_type", device.DeviceType}, {"device", device.DeviceName},
                   {"os_version", device.OsVersion},   {"locale", device.Locale},
                   {"carrier", device.Carrier},        {"security_score", device.SecurityScore}};
  m_manager.SendRequest({"/device/set", arguments, user->SessionID}, [this](const Answer& answer) {
    if (!answer.IsSuccessful()) return;
    m_registered = true;
    registerPushToken();
  });
}

// Sends the token for push notifications, but only once.
void DeviceService::registerPushToken() {
  const std::string& token = platform::pushNotifications().PushToken;
  const User* user = m_manager.users.CurrentUser();
  if (m_pushTokenSent || token.empty() || !user) return;
  m_pushTokenSent = true;
  const Json arguments = Json::Object{{"device_id_type", idType},
                                      {"device_identifier", platform::parameters().UDID},
                                      {"push_token", token},
                                      {"channel", "android"}};
  m_manager.SendRequest({"/device/register/apn", arguments, user->SessionID}, {});
}
}  // namespace backend
