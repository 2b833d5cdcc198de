#pragma once
#include "engine/scene/event.h"
#include "online/packets.h"

namespace online {
// Events for news from the game server, which can come with the answer to any request. The events from
// GachaReward on are also raised by the answers to certain requests. They are for code that needs such an
// answer but has not sent the request.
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

  // Returns a function that raises the event for this packet. Call the function after the whole answer has
  // been read. Returns none if the packet holds no news. Throws if the packet is invalid.
  std::function<void()> prepareEvent(const RawPacket&) const;
};
}  // namespace online
