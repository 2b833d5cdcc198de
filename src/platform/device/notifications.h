#pragma once
#include <map>
#include <string>
#include <utility>

#include "engine/scene/event.h"

namespace platform {
// A notification that the device shows at a given time.
struct LocalNotification {
  int Identifier = 0;
  std::string Icon, Title, Message;
  double ScheduledTime = 0;  // when the device shows the notification, in seconds since 1970
  int BadgeNumber = 0;
  std::string DeepLink;  // what a tap opens in the game; empty: nothing special
  // Android shows only the newest notification with this number. Below 0: Identifier is used.
  int AndroidNotificationIdentifier = -1;
  std::string AndroidChannel;

  // Returns the notification as JSON, without its time.
  std::string payload() const;
};

// Schedules notifications, which are so far only written into a file.
struct LocalNotifications {
  std::map<int, LocalNotification> Scheduled;  // key: Identifier of the notification
  int BadgeNumber = 0;                         // the number on the game's icon; nothing reads this yet

  static bool areEnabled();  // whether the player allows notifications; if not, none are scheduled
  // Stores the player's choice; false also cancels scheduled notifications.
  void setAllowed(bool);

  void ScheduleNotification(const LocalNotification&);
  void CancelNotification(int identifier) { Scheduled.erase(identifier); }
  void CancelAllNotifications();
};
LocalNotifications& localNotifications();

// The link of the notification that the player has tapped.
struct OpenedLink {
  Event<> Arrived;
  void open(const std::string& url);
  std::string takeUrl() { return std::exchange(m_url, {}); }

 private:
  std::string m_url;
};
OpenedLink& openedLink();

// Notifications from a server. The game has no service for them yet.
struct PushNotifications {
  std::string PushToken;  // identifies this device to the sender; empty until it is registered
  Event<const std::string&> DeviceRegistered;         // passes the new PushToken
  Event<const std::string&> DeviceRegistrationError;  // passes the reason of the failure

  void RegisterDevice() {}
  void UnregisterDevice() {}
  void onDeviceRegistered(const std::string& token);
  void onDeviceRegistrationError(const std::string& error);
};
PushNotifications& pushNotifications();
}  // namespace platform
