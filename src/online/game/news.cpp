#include "online/game/news.h"

#include "data/economy/rewards.h"

namespace online {
namespace {
template <class T, class E>
bool is(const RawPacket& packet, Packet<T> kind, const E& event, std::function<void()>& tell) {
  if (packet.header != kind.header) return false;
  tell = [&event, news = fromMessagePack<T>(packet.record)] { event(news); };
  return true;
}
}  // namespace

std::function<void()> News::read(const RawPacket& packet) const {
  std::function<void()> tell;
  is(packet, packets::CurrencySpend, CurrencySpend, tell) ||
      is(packet, packets::CurrencyGain, CurrencyGain, tell) || is(packet, packets::CTA, CTA, tell) ||
      is(packet, packets::OneOffRewardStateRefresh, OneOffRewardStateRefresh, tell) ||
      is(packet, packets::Events, Events, tell) ||
      is(packet, packets::EventUserState, EventUserState, tell) ||
      is(packet, packets::EventMetaData, EventMetaData, tell) ||
      is(packet, packets::EventProgressEventID, EventProgressEventID, tell) ||
      is(packet, packets::EventLeaderboardState, EventLeaderboardState, tell) ||
      is(packet, packets::RefreshInbox, RefreshInbox, tell) ||
      is(packet, packets::PendingRewards, PendingRewards, tell) ||
      is(packet, packets::GetGachaRewardRequest, GachaReward, tell) ||
      is(packet, packets::GetMultiGachaRewardRequest, GachaReward, tell) ||
      is(packet, packets::RefreshUserIVIStateRequest, UserIVIState, tell) ||
      is(packet, packets::ClaimIVIRequest, UserIVIState, tell) ||
      is(packet, packets::RefreshUserFomoStateRequest, UserFOMOState, tell) ||
      is(packet, packets::ClaimFomoRequest, ClaimFomoRequest, tell) ||
      is(packet, packets::LevelMonster, LevelMonster, tell);
  return tell;
}
}  // namespace online
