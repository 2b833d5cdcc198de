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
  Shop& shop = player->shop;
  const int before = shop.GetUnclaimedRewardCount(data::ChestType::Boss);
  const auto rewards = RemoteRewardsToLocalRewards(pending.Rewards);
  shop.UnclaimedRewards.assign(rewards.begin(), rewards.end());
  if (shop.GetUnclaimedRewardCount(data::ChestType::Boss) > before) shopEvents().NewBossChestAdded();
}

void ServerNews::takeClaimedGifts(const online::OneOffOfferRewardStateResponseData&) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.ClaimedOneTimeOfferRewardIDs = Binder::OnlineServiceManager->ClaimedOneTimeOfferIDs;
  shopEvents().ClaimedRoadMapGiftsUpdated();
}
}  // namespace GameLogic
