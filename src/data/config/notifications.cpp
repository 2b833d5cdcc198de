#include "data/config/notifications.h"

#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
const bool registeredAtStart = registerTableToCheck<NotificationData>(NotificationData::table);
}

void NotificationData::checkContent() const { checkNamesExist({{"text", Title()}, {"text", Description()}}); }

const std::vector<NotificationData>& NotificationDatabase() {
  static const auto rows = resources().table<NotificationData>(NotificationData::table);
  return rows;
}

const NotificationData* GetNotificationDefintion(NotificationType type) {
  return findBy(NotificationDatabase(), &NotificationData::m_notificationType, type);
}
}  // namespace data
