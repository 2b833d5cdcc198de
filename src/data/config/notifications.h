#pragma once
#include <vector>

#include "data/enums/feature_type.h"
#include "engine/fields/fields.h"

// What the phone says while the game is closed.
namespace data {
ENUM(NotificationType, FOMORefresh, FreeGacha, NewMissions, OfflineEarnings)

struct NotificationData {
  static constexpr std::string_view table = "Data/Config/Notifications";
  NotificationType m_notificationType{};
  bool m_enabled = true;
  FeatureType m_feature{};  // nobody is called to a closed door
  int m_id = 0;
  int m_stack = -1;     // a later one takes the place of an earlier one of its stack
  int m_priority = -1;  // one that matters less than an earlier one of its stack is left out; below 0 never
  FreeText m_stringId;  // with _TITLE and _DESC behind it, the keys of its texts
  FreeText m_channel;
  Name<"address in the game"> m_deepLink;  // where a tap on it leads
  WORDS(m_notificationType)
  FIELDS(m_notificationType, m_enabled, m_feature, m_id, m_stack, m_priority, m_stringId, m_channel,
         m_deepLink)

  std::string Title() const { return m_stringId + "_TITLE"; }
  std::string Description() const { return m_stringId + "_DESC"; }
  void checkContent() const;
};

const std::vector<NotificationData>& notifications();
const NotificationData* GetNotificationDefintion(NotificationType);  // none if the table lacks it
}  // namespace data
