#include "online/game/message_dispatcher.h"

#include "data/economy/rewards.h"

namespace online {
namespace {
template <class T, class E>
bool readIfKind(const RawPacket& packet, PacketHeader<T> kind, const E& event, std::function<void()>& tell) {
  if (packet.header != kind.header) return false;
  tell = [&event, news = fromMessagePack<T>(packet.record)] { event(news); };
  return true;
}
}  // namespace

std::function<void()> MessageDispatcher::prepareEvent(const RawPacket& packet) const {
  std::function<void()> tell;
  readIfKind(packet, packets::CurrencySpend, CurrencySpend, tell) ||
      readIfKind(packet, packets::CurrencyGain, CurrencyGain, tell) ||
      readIfKind(packet, packets::CTA, CTA, tell) ||
      readIfKind(packet, packets::OneOffRewardStateRefresh, OneOffRewardStateRefresh, tell) ||
      readIfKind(packet, packets::Events, Events, tell) ||
      readIfKind(packet, packets::EventUserState, EventUserState, tell) ||
      readIfKind(packet, packets::EventMetaData, EventMetaData, tell) ||
      readIfKind(packet, packets::EventProgressEventID, EventProgressEventID, tell) ||
      readIfKind(packet, packets::EventLeaderboardState, EventLeaderboardState, tell) ||
      readIfKind(packet, packets::RefreshInbox, RefreshInbox, tell) ||
      readIfKind(packet, packets::PendingRewards, PendingRewards, tell) ||
      readIfKind(packet, packets::GetGachaRewardRequest, GachaReward, tell) ||
      readIfKind(packet, packets::GetMultiGachaRewardRequest, GachaReward, tell) ||
      readIfKind(packet, packets::RefreshUserIVIStateRequest, UserIVIState, tell) ||
      readIfKind(packet, packets::ClaimIVIRequest, UserIVIState, tell) ||
      readIfKind(packet, packets::RefreshUserFomoStateRequest, UserFOMOState, tell) ||
      readIfKind(packet, packets::ClaimFomoRequest, ClaimFomoRequest, tell) ||
      readIfKind(packet, packets::LevelMonster, LevelMonster, tell);
  return tell;
}
}  // namespace online
