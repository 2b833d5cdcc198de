#include "logic/player/server_news.h"

#include "logic/binder.h"
#include "logic/events/shop_events.h"
#include "logic/player/player.h"
#include "logic/rewards/remote_reward.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
void ServerNews::enabled() {
  if (!Binder::OnlineServiceManager) return;
  auto& news = Binder::OnlineServiceManager->server.News;
  on(news.PendingRewards, &ServerNews::takeUnclaimedRewards);
  on(news.OneOffRewardStateRefresh, &ServerNews::takeClaimedGifts);
}

void ServerNews::takeUnclaimedRewards(const online::RewardResponseData& pending) {
  const auto player = Binder::GameState.Player;
  if (!player || !pending.Successful) return;
  auto& unclaimed = player->shop.UnclaimedRewards;
  const auto bossChests = [&] {
    return std::ranges::count(unclaimed, data::ChestType::Boss, &Reward::ChestType);
  };
  const auto before = bossChests();
  const auto rewards = RemoteRewardsToLocalRewards(pending.Rewards);
  unclaimed.assign(rewards.begin(), rewards.end());
  if (bossChests() > before) shopEvents().NewBossChestAdded();
}

void ServerNews::takeClaimedGifts(const online::OneOffOfferRewardStateResponseData&) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.ClaimedOneTimeOfferRewardIDs = Binder::OnlineServiceManager->ClaimedOneTimeOfferIDs;
  shopEvents().ClaimedRoadMapGiftsUpdated();
}
}  // namespace GameLogic
