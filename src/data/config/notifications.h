#pragma once
#include <vector>

#include "engine/fields/fields.h"

// Notifications that the phone shows while the game is closed or in the background.
namespace data {
ENUM(NotificationType, FOMORefresh, FreeGacha, NewMissions, OfflineEarnings)

struct NotificationData {
  static constexpr std::string_view table = "Data/Config/Notifications";
  NotificationType m_notificationType{};
  bool m_enabled = true;
  int m_id = 0;
  // On the phone, notifications with the same number replace each other if the number is 0 or more.
  int m_stack = -1;
  // The notification is left out if an earlier one of its group (`m_stack`) has a higher priority. Below 0:
  // never left out.
  int m_priority = -1;
  FreeText m_stringId;  // key of the notification's texts, without the ending _TITLE or _DESC
  FreeText m_channel;
  Name<"address in the game"> m_deepLink;  // the screen that opens when the player taps the notification
  WORDS(m_notificationType)
  FIELDS(m_notificationType, m_enabled, m_id, m_stack, m_priority, m_stringId, m_channel, m_deepLink)

  TextKey Title() const { return m_stringId + "_TITLE"; }
  TextKey Description() const { return m_stringId + "_DESC"; }
  void checkContent() const;
};

const std::vector<NotificationData>& NotificationDatabase();
const NotificationData* GetNotificationDefintion(NotificationType);  // null if the table has no row for it
}  // namespace data
