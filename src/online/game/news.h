#pragma once
#include "engine/scene/event.h"
#include "online/packets.h"

namespace online {
// What the game server tells, whoever asked: with any answer what has changed meanwhile, and of some answers
// what concerns more than the one who asked.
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

  // What there is to tell once the whole answer has been read; nothing if the packet is no news. Throws if it
  // does not read right.
  std::function<void()> read(const RawPacket&) const;
};
}  // namespace online
