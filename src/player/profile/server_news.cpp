#include "player/profile/server_news.h"

#include <algorithm>
#include <set>

#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/rename.h"
#include "player/events/shop_events.h"
#include "player/fight_link.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/rewards/remote_reward.h"

namespace GameLogic {
namespace {
// Tells the player in a popup that the account is now played on another device. Waits until the popup closes.
Routine<> showOtherDevicePopup(online::ErrorResponse refusal) {
  constexpr int conflict = 409;
  const Token pause = online::serverErrorPause().hold();
  const Token told =
      online::serverErrorPopup().showWhileHeld({refusal.ErrorCode, refusal.Description, conflict});
  co_await until([] { return !online::serverErrorPopup().IsOpen() || App::Binder::HardResetRunning.on(); });
}
}  // namespace

void ServerAnswers::enabled() {
  if (!Binder::OnlineServiceManager) return;
  Binder::OnlineServiceManager->server.ErrorConsumers[online::ErrorCode::SaveDataForIncorrectMode] =
      [](const online::ErrorResponse& refusal) {
        // The server has refused this profile. Clear `Saves`, so that no save replaces the server's profile,
        // and the next login loads it.
        if (Binder::GameState.Player) player().Saves.clear();
        // Replace the device's old copy of the profile: with that copy, the next login could overwrite the
        // server's profile.
        if (Binder::SaveService) Binder::SaveService->renewLocalCopy();
        const bool isKnown = App::Binder::HardResetRunning.on() || online::serverErrorPopup().IsOpen();
        if (!isKnown) execute(showOtherDevicePopup(refusal));
      };
  on(Binder::OnlineServiceManager->platform.UpgradeForced, &ServerAnswers::holdFightOfOutdatedGame);
  on(Binder::OnlineServiceManager->platform.users.UserModified, &ServerAnswers::applyName);
  auto& news = Binder::OnlineServiceManager->server.News;
  on(news.PendingRewards, &ServerAnswers::syncUnclaimedRewards);
  on(news.LevelMonster, &ServerAnswers::addUnclaimedRewards);
  on(news.OneOffRewardStateRefresh, &ServerAnswers::applyClaimedGiftIds);
  on(news.GachaReward, &ServerAnswers::applyNextGachaTime);
  on(news.UserIVIState, &ServerAnswers::applyVideoGiftState);
  on(news.UserFOMOState, &ServerAnswers::applyStore);
  on(news.ClaimFomoRequest, &ServerAnswers::applyStorePurchase);
}

void ServerAnswers::holdFightOfOutdatedGame() { m_fightWaits = fightLink().hold(); }

void ServerAnswers::applyName(const backend::User& user) {
  if (Binder::GameState.Player) CmdRenamePlayer(user.Alias);
}

void ServerAnswers::syncUnclaimedRewards(const online::RewardResponseData& pending) {
  const auto player = Binder::GameState.Player;
  if (!player || !pending.Successful) return;
  Shop& shop = player->shop;
  const int before = shop.getUnclaimedRewardCount(data::ChestType::Boss);
  std::set<std::string_view> unknown;
  for (auto& reward : pending.Rewards) unknown.insert(reward.Hash);
  std::erase_if(shop.UnclaimedRewards, [&](const Reward& waiting) {
    return !waiting.Hash.empty() && unknown.erase(waiting.Hash) == 0;
  });
  for (auto& reward : pending.Rewards) {
    const bool isNew = reward.Hash.empty() || unknown.erase(reward.Hash) > 0;
    if (isNew && !shop.ClaimedHashes.contains(reward.Hash))
      shop.UnclaimedRewards.push_back(OnlineSaveLoadHelper::RemoteRewardToLocalReward(reward));
  }
  if (shop.getUnclaimedRewardCount(data::ChestType::Boss) > before) shopEvents().NewBossChestAdded();
}

void ServerAnswers::applyClaimedGiftIds(const online::OneOffOfferRewardStateResponseData&) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.ClaimedOneTimeOfferRewardIDs = Binder::OnlineServiceManager->ClaimedOneTimeOfferIDs;
  shopEvents().ClaimedRoadMapGiftsUpdated();
}

void ServerAnswers::addUnclaimedRewards(const online::RewardResponseData& granted) {
  const auto player = Binder::GameState.Player;
  if (!player || !granted.Successful) return;
  for (auto& reward : granted.Rewards) {
    player->shop.UnclaimedRewards.push_back(OnlineSaveLoadHelper::RemoteRewardToLocalReward(reward));
  }
}

void ServerAnswers::applyNextGachaTime(const online::ClaimGachaResponseData& drawn) {
  const auto player = Binder::GameState.Player;
  if (player && drawn.Successful) player->shop.NextGachaTimeStamp = drawn.NextGachaTimeStamp;
}

void ServerAnswers::applyVideoGiftState(const online::UserIVIStateData& state) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.IVIState = state;
  shopEvents().IVIStateUpdated();
}

void ServerAnswers::applyStore(const online::UserFOMOStateData& state) {
  const auto player = Binder::GameState.Player;
  if (!player) return;
  player->shop.FOMOState = state;
  shopEvents().FOMOStoreRefreshed();
}

void ServerAnswers::applyStorePurchase(const online::ClaimFOMORewardResponseData& bought) {
  const auto player = Binder::GameState.Player;
  if (player && bought.Successful) player->shop.FOMOState = bought.FOMOData;
}
}  // namespace GameLogic
