#pragma once
#include <set>

#include "online/game/message_dispatcher.h"

namespace online {
// A condition that must be true before an offer is shown.
struct OfferConditionData {
  ENUM_MEMBER(ConditionType, Unknown = -1, MonsterReward, FeatureUnlocked, GachaLegendaryDNAMonsterReward,
              MonsterOwned, MonsterNotOwned, TriggerType)
  ConditionType Type;
  std::string ConditionData;
};
// Returns the conditions of an offer. If they cannot be parsed, a warning is logged and the list is empty.
std::vector<OfferConditionData> DisplayConditions(const OfferMessageData&);

// The player's letters, as last sent by the server. Ask InboxSystem, not this class, which ones he has seen.
class InboxModel {
 public:
  Event<> OnChanged;

  explicit InboxModel(MessageDispatcher&);

  const std::vector<UserMessageData>& UserInbox() const { return m_data.UserInbox; }
  const std::vector<AppMessageData>& AppInbox() const { return m_data.AppInbox; }
  const std::vector<AllianceMessageData>& AllianceInbox() const { return m_data.AllianceInbox; }
  const std::vector<OfferMessageData>& OfferInbox() const { return *m_data.OfferInbox; }

  bool IsMessageSeen(const std::string& guid) const { return m_seen.contains(guid); }
  int GetNewMessageCount() const;  // returns the number of letters that the player has not seen
  // Returns the number of letters that the player has not seen, or that have a gift and have not been read.
  int GetNumMessagesToInteractWith() const;
  void MarkAllMessagesAsSeen();
  void clearMessages();  // removes all letters, because another account plays

 private:
  void replaceMessages(const InboxData&);

  InboxData m_data{.OfferInbox = std::vector<OfferMessageData>()};
  std::set<std::string> m_seen;
  Subscription m_onRefresh;
};
}  // namespace online
