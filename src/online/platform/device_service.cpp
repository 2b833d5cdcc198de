#include "online/platform/device_service.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "online/connection_config.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/notifications.h"
#include "platform/device/parameters.h"

namespace backend {
namespace {
constexpr const char* idType = "odin1_id";

// Returns the device's id for one server. Each server gets another id, so that they cannot compare players.
std::string deviceIdForServer(const std::string& address) {
  return toHex(rawSha256(platform::parameters().UDID + online::originOf(address)).substr(0, 16));
}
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
  const Json arguments = Json::Object{
      {"device_id_type", idType},         {"device_identifier", deviceIdForServer(m_manager.address())},
      {"device_type", device.DeviceType}, {"device", device.DeviceName},
      {"os_version", device.OsVersion},   {"locale", device.Locale},
      {"carrier", device.Carrier},        {"security_score", device.SecurityScore}};
  m_manager.SendRequest({"/device/set", arguments, user->SessionID}, [this](const Answer& answer) {
    if (!answer.IsSuccessful()) return;
    m_registered = true;
    registerPushToken();
  });
}

// Sends the token for push notifications, unless the same one has already been sent.
void DeviceService::registerPushToken() {
  const std::string& token = platform::pushNotifications().PushToken;
  const User* user = m_manager.users.CurrentUser();
  if (token == m_sentPushToken || token.empty() || !user) return;
  m_sentPushToken = token;
  const Json arguments = Json::Object{{"device_id_type", idType},
                                      {"device_identifier", deviceIdForServer(m_manager.address())},
                                      {"push_token", token},
                                      {"channel", "android"}};
  m_manager.SendRequest({"/device/register/apn", arguments, user->SessionID},
                        [this, token](const Answer& answer) {
                          if (!answer.IsSuccessful() && m_sentPushToken == token) m_sentPushToken.clear();
                        });
}
}  // namespace backend
