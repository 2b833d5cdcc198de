#pragma once
#include "engine/scene/event.h"
#include "online/packets.h"

namespace online {
// Events for data in the game server's answers. They inform all code that needs the data, not only the code
// that has sent the request.
struct News {
  Event<const CurrencyExchangeData&> CurrencySpend, CurrencyGain;
  Event<const CTAExchangeData&> CTA;
  Event<const OneOffOfferRewardStateResponseData&> OneOffRewardStateRefresh;
  Event<const EventListData&> Events;
  Event<const std::vector<EventUserStateData>&> EventUserState;
  Event<const std::vector<online::EventMetaData>&> EventMetaData;
  Event<int> EventProgressEventID;
  Event<const std::vector<EventLeaderboardData>&> EventLeaderboardState;
  Event<const InboxData&> RefreshInbox;
  Event<const RewardResponseData&> PendingRewards;

  Event<const ClaimGachaResponseData&> GachaReward;
  Event<const UserIVIStateData&> UserIVIState;
  Event<const UserFOMOStateData&> UserFOMOState;
  Event<const ClaimFOMORewardResponseData&> ClaimFomoRequest;
  Event<const RewardResponseData&> LevelMonster;

  // Returns a function that raises the event for this packet; none if there is no such event. Call the
  // function after the whole answer has been read.
  std::function<void()> prepareEvent(const RawPacket&) const;
};
}  // namespace online
