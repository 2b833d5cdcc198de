#pragma once
#include "data/config/notifications.h"
#include "engine/scene/component.h"
#include "platform/device/notifications.h"

namespace Service {
// Schedules the phone's notifications when the player leaves the game, such as that a free summon is ready.
// Cancels them when he comes back.
class NotificationsManager : public Component {
 public:
  static constexpr double MINIMUM_SECONDS_FOR_NOTIFICATION = 10;

  void RefreshNotifications();
  void ClearNotifications();
  static void CancelNotification(data::NotificationType);

  struct PendingNotification {
    // A notification is left out if another one of the same `Stack` is due before it and has a higher
    // `Priority`. With a priority below 0, a notification is never left out.
    int Priority = -1, Stack = -1;
    platform::LocalNotification Notification;
  };
  // Returns the notifications sorted by time, without those that must be left out because of their `Priority`
  // and `Stack`.
  static std::vector<platform::LocalNotification> chooseToSchedule(std::vector<PendingNotification>);

 private:
  // Cancel notifications that an earlier run of the program has scheduled.
  void created() override { ClearNotifications(); }
  void enabled() override;
  void onPaused(bool paused) { paused ? RefreshNotifications() : ClearNotifications(); }
};

// Returns after how many seconds a notification should invite the player to collect his offline earnings.
// None if he earns nothing while he is away.
std::optional<double> secondsUntilEarningsAreWorthIt();
}  // namespace Service
