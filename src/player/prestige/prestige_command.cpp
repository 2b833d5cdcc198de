#include "player/prestige/prestige_command.h"

#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/commands/save.h"
#include "player/events/player_events.h"
#include "player/fight_link.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/remote_reward.h"
#include "player/time/server_time.h"

namespace GameLogic {
namespace {
void resetProgress(Player& player) {
  const std::string what = "Prestige_" + std::to_string(player.progress.PrestigeLevel + 1);
  for (const auto type : {data::ResourceType::Perk, data::ResourceType::Coin}) {
    CmdGainResources({.type = type,
                      .amount = -player.wallet.getResourceAmount(type),
                      .instant = true,
                      .analyticsSourceOrSinkId = what});
  }
  // Do not show offline earnings any more: their coins have just been removed from the wallet.
  player.shop.UnshownEarnings = {};
  fightLink().removePerks();
  player.squad.Stats = {};
  // A prestige takes the player's coins and energy: remove them also from boss chests that he has not claimed
  // yet.
  for (Reward& chest : player.shop.UnclaimedRewards) {
    if (chest.RewardSource != data::RewardSourceType::Boss) continue;
    chest.setResourceDrops(data::ResourceType::Coin, {});
    chest.setResourceDrops(data::ResourceType::Perk, {});
  }
  Progress& progress = player.progress;
  progress.LastCompletedDistrict = -1;
  progress.MinionsKilledSinceLastRoomCompletion = 0;
  progress.LastBossEncounterFailed = false;
  *progress.NonCumulativeHeroStats = {.CreationTimestamp = serverTime()};
  progress.CompletedZQTMissions = progress.DistrictMilestoneLevel = progress.MissionMilestoneLevel = 0;
  ++progress.PrestigeLevel;
}
}  // namespace

Routine<std::optional<Reward>> CmdPrestige() {
  const auto player = Binder::GameState.Player;
  // While this Deal is open, the player can buy nothing, and a second tap starts no second prestige.
  Deal deal;
  if (!deal) co_return std::nullopt;
  const int from = player->progress.getCurrentFloor();
  // Save first: the server computes the reward from the saved profile.
  if (!co_await CmdSavePlayerDataToOnlineStorage()) co_return std::nullopt;
  const auto agreed = co_await WaitForRequest(online::requests::Prestige{});
  if (!agreed || !agreed->Reward) co_return std::nullopt;
  resetProgress(*player);
  const Reward reward = OnlineSaveLoadHelper::RemoteRewardToLocalReward(*agreed->Reward);
  CmdConsumeReward(reward);
  deal.close();
  playerEvents().PlayerPrestiged(from);
  co_return reward;
}
}  // namespace GameLogic
