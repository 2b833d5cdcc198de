#include "logic/player/server_news.h"

#include <algorithm>
#include <set>

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/commands/gameplay.h"
#include "logic/commands/profile.h"
#include "logic/events/shop_events.h"
#include "logic/player/player.h"
#include "logic/rewards/remote_reward.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"

namespace GameLogic {
namespace {
// This game's profile is an older one by now: only beginning anew helps, whoever does it.
Routine<> tellOfOtherGame(online::ErrorResponse refusal) {
  constexpr int conflict = 409;
  const Token pause = online::requestPause().hold();
  const Token told = online::serverErrorPopup().Tell({refusal.ErrorCode, refusal.Description, conflict});
  co_await until([] { return !online::serverErrorPopup().IsOpen() || App::Binder::HardResetRuns.on(); });
}
}  // namespace

void ServerNews::enabled() {
  if (!Binder::OnlineServiceManager) return;
  Binder::OnlineServiceManager->server.ErrorConsumers[online::ErrorCode::SaveDataForIncorrectMode] =
      [](const online::ErrorResponse& refusal) {
        if (Binder::GameState.Player) player().Saves.clear();  // the next login brings the newer profile
        const bool isKnown = App::Binder::HardResetRuns.on() || online::serverErrorPopup().IsOpen();
        if (!isKnown) execute(tellOfOtherGame(refusal));
      };
  on(Binder::OnlineServiceManager->platform.UpgradeForced, &ServerNews::stopFight);
  on(Binder::OnlineServiceManager->platform.users.UserModified, &ServerNews::takeName);
  auto& news = Binder::OnlineServiceManager->server.News;
  on(news.PendingRewards, &ServerNews::takeUnclaimedRewards);
  on(news.LevelMonster, &ServerNews::addUnclaimedRewards);
  on(news.OneOffRewardStateRefresh, &ServerNews::takeClaimedPresents);
  on(news.GachaReward, &ServerNews::takeNextGacha);
  on(news.UserIVIState, &ServerNews::takeVideoRewards);
  on(news.UserFOMOState, &ServerNews::takeStore);
  on(news.ClaimFomoRequest, &ServerNews::takeBoughtFromStore);
}

void ServerNews::stopFight() { m_fightWaits = holdFight(); }

void ServerNews::takeName(const backend::User& user) {
  if (Binder::GameState.Player) CmdRenamePlayer(user.Alias);
}

void ServerNews::takeUnclaimedRewards(const online::RewardResponseData& pending) {
  const auto player = Binder::GameState.Player;
  if (!player || !pending.Successful) return;
  Shop& shop = player->shop;
  const int before = shop.GetUnclaimedRewardCount(data::ChestType::Boss);
  std::set<std::string_view> unknown;
  for (auto& reward : pending.Rewards) unknown.insert(reward.Hash);
  std::erase_if(shop.UnclaimedRewards, [&](const Reward& waiting) {
    return !waiting.Hash.empty() && unknown.erase(waiting.Hash) == 0;
  });
  for (auto& reward : pending.Rewards) {
    const bool isNew = reward.Hash.empty() || unknown.erase(reward.Hash) > 0;
    if (isNew && !shop.ClaimedHashes.contains(reward.Hash))
      shop.UnclaimedRewards.push_back(RemoteRewardToLocalReward(reward));
  }
  if (shop.GetUnclaimedRewardCount(data::ChestType::Boss) > before) shopEvents().NewBossChestAdded();
}

void ServerNews::takeClaimedPresents(const online::OneOffOfferRewardStateResponseData&) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.ClaimedOneTimeOfferRewardIDs = Binder::OnlineServiceManager->ClaimedOneTimeOfferIDs;
  shopEvents().ClaimedRoadMapGiftsUpdated();
}

void ServerNews::addUnclaimedRewards(const online::RewardResponseData& granted) {
  const auto player = Binder::GameState.Player;
  if (!player || !granted.Successful) return;
  for (auto& reward : granted.Rewards) {
    player->shop.UnclaimedRewards.push_back(RemoteRewardToLocalReward(reward));
  }
}

void ServerNews::takeNextGacha(const online::ClaimGachaResponseData& drawn) {
  const auto player = Binder::GameState.Player;
  if (player && drawn.Successful) player->shop.NextGachaTimeStamp = drawn.NextGachaTimeStamp;
}

void ServerNews::takeVideoRewards(const online::UserIVIStateData& state) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.IVIState = state;
  shopEvents().IVIStateUpdated();
}

void ServerNews::takeStore(const online::UserFOMOStateData& state) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.FOMOState = state;
  shopEvents().FOMOStoreRefreshed();
}

void ServerNews::takeBoughtFromStore(const online::ClaimFOMORewardResponseData& bought) {
  const auto player = Binder::GameState.Player;
  if (player && bought.Successful) player->shop.FOMOState = bought.FOMOData;
}
}  // namespace GameLogic
