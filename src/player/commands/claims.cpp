#include "player/commands/claims.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/economy/prices.h"
#include "data/economy/rewards.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/rewards/remote_reward.h"
#include "player/tables/database.h"

namespace GameLogic {
using App::ConfigUi::CeremonyEntries;
using data::RewardSourceType;
using online::requests::IVIType;

Routine<std::vector<Reward>> CmdClaimRewards(std::vector<Ref<Reward>> wanted, Ceremony ceremony) {
  online::requests::ClaimRewards claim;
  for (auto& reward : wanted) {
    if (reward && !reward->Hash.empty()) claim.Hashes.emplace_back(reward->Hash);
  }
  std::vector<Reward> opened;
  if (!claim.Hashes.empty()) {
    const auto answer = co_await WaitForRequest(claim);
    if (!answer) co_return {};
    opened = OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(answer->Rewards);
  }
  Shop& shop = player().shop;
  shop.ClaimedHashes.insert(claim.Hashes.begin(), claim.Hashes.end());
  std::erase_if(shop.UnclaimedRewards,
                [&](const Reward& waiting) { return shop.ClaimedHashes.contains(waiting.Hash); });
  // Rewards without a hash come from the game itself. The server does not know them, and need not be asked.
  for (auto& reward : wanted) {
    if (!reward || !reward->Hash.empty()) continue;
    opened.push_back(*reward);
    std::erase_if(shop.UnclaimedRewards, [&](const Reward& waiting) { return &waiting == reward.get(); });
  }
  if (opened.empty()) co_return {};
  co_return CmdGrantAndListRewards(opened, ceremony);
}

Routine<std::vector<Reward>> CmdClaimRewards(RewardSourceType source, Ceremony ceremony) {
  co_return co_await CmdClaimRewards(player().shop.GetUnclaimedRewardsFromSource(source), ceremony);
}

namespace {
bool hasUnclaimedReward(std::optional<RewardSourceType> expected) {
  return std::ranges::any_of(player().shop.UnclaimedRewards, [&](const Reward& reward) {
    return !expected || reward.RewardSource == *expected;
  });
}
}  // namespace

Routine<> CmdRefreshUnclaimedRewards(int attempts, std::optional<RewardSourceType> expected,
                                     double preDelay) {
  const Token waits = holdFightWithOverlay();
  if (preDelay > 0) co_await unscaledSeconds(preDelay);
  for (double delay = 2; attempts > 0; delay *= 2) {
    const auto asked = co_await WaitForRequest(online::requests::GetUnclaimedRewards{});
    if ((asked && hasUnclaimedReward(expected)) || --attempts == 0) co_return;
    co_await unscaledSeconds(delay);
  }
}

Routine<std::vector<Reward>> CmdClaimPresent(int number) {
  const auto answer = co_await WaitForRequest(online::requests::ClaimOneOffReward{number});
  if (!answer) co_return {};
  co_return CmdGrantAndListRewards(
      answer->Rewards, {.words = App::ConfigUi::GetCeremonyEntryForChest(data::ChestType::RoadReward),
                        .combined = {data::ChestType::PlayerLevel}});
}

Routine<std::vector<Reward>> CmdClaimLetter(std::string guid) {
  const auto answer = co_await WaitForRequest(online::requests::CollectMessageReward{guid});
  if (!answer) co_return {};
  co_return CmdGrantAndListRewards(
      answer->Rewards, {.words = CeremonyEntries::ITEM_UNLOCK, .combined = {data::ChestType::PlayerLevel}});
}

Routine<std::vector<Reward>> CmdClaimEventRewards(int eventId) {
  const auto answer = co_await WaitForRequest(online::requests::CollectEventReward{.EventId = eventId});
  if (!answer) co_return {};
  co_return CmdGrantAndListRewards(answer->Rewards, {.words = CeremonyEntries::EVENT_REWARD});
}

Routine<bool> CmdClaimIVIReward(IVIType type, bool cancelled, Reward promised, std::string trackingId) {
  const auto claimed =
      co_await WaitForRequest(online::requests::ClaimIVI{.Cancelled = cancelled, .Type = type});
  if (!claimed) co_return false;
  promised.RewardSource = RewardSourceType::IVI;
  if (promised.total(data::ResourceType::Coin) > 0) ++player().shop.MysteryChestsWithCoinsConsumed;
  CmdConsumeReward(promised, trackingId);
  saveSoon();
  co_return true;
}

Routine<> CmdRefreshIVIState() { co_await sendInBackground(online::requests::RefreshIVIState{}); }

Reward GameBonusUtils::GetConsolationReward() {
  Reward reward(*tableRow<data::RewardsDatabase>(data::consolationReward));
  reward.RewardType = data::RewardType::ConsolationCoins;
  return reward;
}

namespace {
void grantOfflineCoins(double coins) {
  Reward reward;
  reward.addResourceDrop(data::ResourceType::Coin, coins);
  CmdConsumeReward(reward, TRACKING_AWAY);
  saveAtOnce();
}
}  // namespace

void CmdClaimPassiveRewards() {
  if (!Binder::OnlineServiceManager) return;
  const auto earned =
      OnlineSaveLoadHelper::RemotePassiveProgressToLocal(Binder::OnlineServiceManager->takeOfflineEarnings());
  // Save at once, because this save tells the server that the offline earnings are paid.
  saveAtOnce();
  if (earned.NumMinionKills < 1) return;
  player().shop.EarningsPaidUntil = earned.Until;
  online::PassiveProgress& all = player().shop.UnshownEarnings;
  all.NumMinionKills += earned.NumMinionKills;
  all.NumFloorCompletions += earned.NumFloorCompletions;
  all.NumBossKills += earned.NumBossKills;
  all.PassiveCoinReward += earned.PassiveCoinReward;
  all.sanitise();
  grantOfflineCoins(earned.PassiveCoinReward);
  playerEvents().PassiveProgress({.minionKills = earned.NumMinionKills,
                                  .floorProgressions = earned.NumFloorCompletions,
                                  .bossKills = earned.NumBossKills});
}

void CmdClaimPassiveRewardsAgain() { grantOfflineCoins(player().shop.UnshownEarnings.PassiveCoinReward); }
}  // namespace GameLogic
