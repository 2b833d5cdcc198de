#pragma once
#include <map>
#include <string>
#include <utility>

#include "engine/scene/event.h"

namespace platform {
// A notification that the device shows at a given time, while the game is closed or in the background.
struct LocalNotification {
  int Identifier = 0;
  std::string Icon, Title, Message;
  double ScheduledTime = 0;  // when the device shows the notification, in seconds since 1970
  int BadgeNumber = 0;
  std::string DeepLink;  // what a tap opens in the game; empty: nothing special
  // On Android, a notification replaces an earlier one with the same number. Below 0: Identifier is used.
  int AndroidNotificationIdentifier = -1;
  std::string AndroidChannel;

  // Returns what the device needs to show the notification, as JSON: everything but its time.
  std::string payload() const;
};

// Schedules notifications. On this platform they are only written into the file notifications.jsonl.
struct LocalNotifications {
  std::map<int, LocalNotification> Scheduled;  // key: Identifier of the notification
  int BadgeNumber = 0;                         // the number on the game's icon; nothing reads this yet

  void ScheduleNotification(const LocalNotification&);
  void CancelNotification(int identifier) { Scheduled.erase(identifier); }
  void CancelAllNotifications();
};
LocalNotifications& localNotifications();

// The link of the notification that the player has tapped to open the game. It is kept until takeUrl().
struct OpenedLink {
  Event<> OnOpenURL;
  void open(const std::string& url);
  std::string takeUrl() { return std::exchange(m_url, {}); }

 private:
  std::string m_url;
};
OpenedLink& openedLink();

// Notifications that a server sends. The game has no service for them yet, so RegisterDevice() does nothing.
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
