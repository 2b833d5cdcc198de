#pragma once
#include "data/config/notifications.h"
#include "engine/scene/component.h"
#include "platform/device/notifications.h"

namespace Service {
// Schedules notifications for the time when the player is not in the game.
class NotificationsManager : public Component {
 public:
  static constexpr double MINIMUM_SECONDS_FOR_NOTIFICATION = 10;

  void RefreshNotifications();
  void ClearNotifications();
  static void CancelNotification(data::NotificationType);

  struct PendingNotification {
    // A notification is left out after one of higher `Priority` in its `Stack`, unless its own is -1.
    int Priority = -1, Stack = -1;
    platform::LocalNotification Notification;
  };
  // Returns the notifications to schedule, sorted by time.
  static std::vector<platform::LocalNotification> chooseToSchedule(std::vector<PendingNotification>);

 private:
  // Cancels notifications that an earlier run of the program has scheduled.
  void created() override { ClearNotifications(); }
  void enabled() override;
  void onPaused(bool paused) { paused ? RefreshNotifications() : ClearNotifications(); }
};

// Returns the seconds until the offline earnings are worth a notification.
std::optional<double> secondsUntilEarningsAreWorthIt();
}  // namespace Service
