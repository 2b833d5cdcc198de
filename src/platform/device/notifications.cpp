#include "platform/device/notifications.h"

#include "engine/formats/dates.h"
#include "engine/formats/json.h"
#include "engine/system/http.h"
#include "engine/system/log.h"
#include "platform/phone/phone.h"

namespace platform {
std::string LocalNotification::payload() const {
  Json json;
  json["title"] = Title;
  json["message"] = Message;
  json["small_icon"] = Icon;
  json["badge_number"] = BadgeNumber;
  json["notification_id"] = AndroidNotificationIdentifier >= 0 ? AndroidNotificationIdentifier : Identifier;
  json["channel_id"] = AndroidChannel;
  if (!DeepLink.empty()) json["deep_link"] = pathOf(DeepLink);
  return json.text();
}

void LocalNotifications::ScheduleNotification(const LocalNotification& notification) {
  Scheduled[notification.Identifier] = notification;
  appendPhoneRecord(
      "notifications",
      {{"at", formatDate(TimeUtil::ToDateTime(notification.ScheduledTime), "yyyy-MM-dd HH:mm:ss")},
       {"id", notification.Identifier},
       {"shows", readJson(notification.payload())}});
}

// Also cancels notifications from before the last start of the game, which are not in `Scheduled`.
void LocalNotifications::CancelAllNotifications() {
  appendPhoneRecord("notifications", {{"cancelled", "all"}});
  Scheduled.clear();
}

LocalNotifications& localNotifications() {
  static LocalNotifications notifications;
  return notifications;
}

void PushNotifications::onDeviceRegistered(const std::string& token) {
  PushToken = token;
  DeviceRegistered(token);
}

void PushNotifications::onDeviceRegistrationError(const std::string& error) {
  logWarning("PUSH ERROR: " + error);
  DeviceRegistrationError(error);
}

void OpenedLink::open(const std::string& url) {
  m_url = url;
  OnOpenURL();
}

OpenedLink& openedLink() {
  static OpenedLink link;
  return link;
}

PushNotifications& pushNotifications() {
  static PushNotifications notifications;
  return notifications;
}
}  // namespace platform
