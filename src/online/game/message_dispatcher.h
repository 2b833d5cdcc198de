#pragma once
#include "engine/scene/event.h"
#include "online/packets.h"

namespace online {
// Events for data in the game server's answers. All code that needs the data can subscribe to them.
struct MessageDispatcher {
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

  // Returns a function that raises the event for this packet, or none. Call it when the whole answer has been
  // read.
  std::function<void()> prepareEvent(const RawPacket&) const;
};
}  // namespace online
