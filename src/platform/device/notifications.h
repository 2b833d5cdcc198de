#pragma once
#include <map>
#include <string>
#include <utility>

#include "engine/scene/event.h"

namespace platform {
// What the device shows at a given time, while the game is away.
struct LocalNotification {
  int Identifier = 0;
  std::string Icon, Title, Message;
  double ScheduledTime = 0;  // in UTC
  int BadgeNumber = 0;
  std::string DeepLink;                    // an address of the game's own, or empty
  int AndroidNotificationIdentifier = -1;  // a later one with the same number takes its place on the screen
  std::string AndroidChannel;

  std::string payload() const;  // what the device keeps of it, as JSON
};

// This device shows none: they are kept, and stand in the phone's notifications.jsonl.
struct LocalNotifications {
  std::map<int, LocalNotification> Scheduled;  // by identifier
  int BadgeNumber = 0;                         // on the game's icon

  static bool areEnabled();  // by the player. While they are not, none is scheduled
  void want(bool);           // which is kept

  void ScheduleNotification(const LocalNotification&);
  void CancelNotification(int identifier) { Scheduled.erase(identifier); }
  void CancelAllNotifications();
};
LocalNotifications& localNotifications();

// The address by which the phone has opened the game, when the player has tapped a notification. It waits for
// whoever can follow it.
struct OpenedLink {
  Event<> Arrived;
  void open(const std::string& url);
  std::string take() { return std::exchange(m_url, {}); }

 private:
  std::string m_url;
};
OpenedLink& openedLink();

// Messages from outside. Where there is no service for them, as here, no token ever comes.
struct PushNotifications {
  std::string PushToken;                              // the last one; empty until the device is registered
  Event<const std::string&> DeviceRegistered;         // with the token
  Event<const std::string&> DeviceRegistrationError;  // why there is none

  void RegisterDevice() {}
  void UnregisterDevice() {}
  void onDeviceRegistered(const std::string& token);
  void onDeviceRegistrationError(const std::string& error);
};
PushNotifications& pushNotifications();
}  // namespace platform
