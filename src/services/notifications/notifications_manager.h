#pragma once
#include "data/config/notifications.h"
#include "engine/scene/component.h"
#include "platform/device/notifications.h"

namespace Service {
// Schedules notifications on the phone when the player leaves the game, and cancels them when he comes back.
class NotificationsManager : public Component {
 public:
  static constexpr double MINIMUM_SECONDS_FOR_NOTIFICATION = 10;

  void RefreshNotifications();
  void ClearNotifications();
  static void CancelNotification(data::NotificationType);

  struct PendingNotification {
    // A notification is left out if another one with the same `Stack` and a higher `Priority` is shown before
    // it. `Priority` -1: never left out.
    int Priority = -1, Stack = -1;
    platform::LocalNotification Notification;
  };
  // Returns the notifications to schedule, sorted by time. A notification can be left out if an earlier one
  // in its group (`Stack`) is more important.
  static std::vector<platform::LocalNotification> chooseToSchedule(std::vector<PendingNotification>);

 private:
  // Cancels notifications that an earlier run of the program has scheduled.
  void created() override { ClearNotifications(); }
  void enabled() override;
  void onPaused(bool paused) { paused ? RefreshNotifications() : ClearNotifications(); }
};

// Returns the seconds until the offline earnings are worth a notification. None if the player earns nothing.
std::optional<double> secondsUntilEarningsAreWorthIt();
}  // namespace Service
