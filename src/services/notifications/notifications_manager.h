#pragma once
#include "data/config/notifications.h"
#include "engine/scene/component.h"
#include "platform/device/notifications.h"

namespace Service {
// What the phone shows while the game is away: that something is ready for the player. It is worked out when
// he leaves, and gone when he is back.
class NotificationsManager : public Component {
 public:
  static constexpr double MINIMUM_SECONDS_FOR_NOTIFICATION = 10;

  void RefreshNotifications();
  void ClearNotifications();
  static void CancelNotification(data::NotificationType);

  struct PendingNotification {
    int Priority = -1, Stack = -1;  // a priority below 0 always counts
    platform::LocalNotification Notification;
  };
  // In the order of their times. What comes after something on its stack that matters more is left out.
  static std::vector<platform::LocalNotification> choose(std::vector<PendingNotification>);

 private:
  void created() override { ClearNotifications(); }  // what an earlier run of the program has left
  void enabled() override;
  void onPaused(bool paused) { paused ? RefreshNotifications() : ClearNotifications(); }
};

// How long the city must pay until that is worth coming back for: some levels of the weakest squad stat, and
// never less than eight hours. None while it does not pay.
std::optional<double> secondsUntilEarningsAreWorthIt();
}  // namespace Service
