#pragma once
#include <set>

#include "online/game/news.h"

namespace online {
// What must hold for an offer to be shown.
struct OfferCondition {
  ENUM_MEMBER(ConditionType, Unknown = -1, MonsterReward, FeatureUnlocked, GachaLegendaryDNAMonsterReward,
              MonsterOwned, MonsterNotOwned, TriggerType)
  ConditionType Type;
  std::string ConditionData;
};
// Those of an offer. A text that cannot be read is logged, and its offer has no conditions.
std::vector<OfferCondition> DisplayConditions(const OfferMessageData&);

// The player's messages, as the server listed them last. The device remembers which letters to him have been
// seen.
class InboxModel {
 public:
  Event<> OnChanged;

  explicit InboxModel(News&);

  const std::vector<UserMessageData>& UserInbox() const { return m_data.UserInbox; }
  const std::vector<AppMessageData>& AppInbox() const { return m_data.AppInbox; }
  const std::vector<AllianceMessageData>& AllianceInbox() const { return m_data.AllianceInbox; }
  const std::vector<OfferMessageData>& OfferInbox() const { return *m_data.OfferInbox; }

  bool IsMessageSeen(const std::string& guid) const { return m_seen.contains(guid); }
  int GetNewMessageCount() const;            // letters that he has not seen
  int GetNumMessagesToInteractWith() const;  // and those with a gift that waits
  void MarkAllMessagesAsSeen();
  void forget();  // another account plays

 private:
  void take(const InboxData&);

  InboxData m_data{.OfferInbox = std::vector<OfferMessageData>()};
  std::set<std::string> m_seen;
  Subscription m_onRefresh;
};
}  // namespace online
