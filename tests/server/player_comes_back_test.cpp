// What the game makes of the profile that the server keeps, over several sessions.
#include "data/config/ui.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "logic/commands/claims.h"
#include "logic/commands/missions.h"
#include "logic/commands/resources.h"
#include "logic/player/gates.h"
#include "returning_player.h"

namespace GameLogic {
namespace {
using PlayerComesBack = ReturningPlayer;

std::vector<Reward> claimed;
Routine<> claimBossChests() {
  claimed = co_await CmdClaimRewards(data::RewardSourceType::Boss,
                                     {.words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY});
}

TEST_F(PlayerComesBack, FindsWhatHeLeft) {
  EXPECT_EQ(me().squad.Loadout.MonsterIds.size(), 3u);
  EXPECT_EQ(me().progress.LastCompletedDistrict, -1);
  ASSERT_TRUE(me().progress.CurrentMissionSet);

  CmdGainResources(data::ResourceType::Coin, 1234);
  me().progress.LastCompletedDistrict = 4;
  me().progress.CumulativeHeroStats.MonstersKilled = 60;
  me().squad.ActiveCharacterIndex = 2;
  const std::string left = profile();
  save();
  start();  // another day, another server
  begin();
  EXPECT_EQ(profile(), left);
}

TEST_F(PlayerComesBack, GetsWhatHisMonstersEarnedMeanwhileOnce) {
  save();
  EXPECT_EQ(UnpaidEarnings().NumMinionKills, 0);
  utc += 8 * 3600;
  begin();
  const double coins = UnpaidEarnings().PassiveCoinReward;
  const double before = me().wallet.getResourceAmount(data::ResourceType::Coin);
  EXPECT_GT(coins, 0);
  CmdClaimPassiveRewards();
  CmdClaimPassiveRewards();
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Coin), before + coins);
}

TEST_F(PlayerComesBack, OpensTheBosssChestOnce) {
  me().progress.LastCompletedDistrict = 2;
  save();
  const auto won = game->server.Send(online::requests::CompleteFloor{});
  waitFor([&] { return won.IsSuccessful(); });
  begin();
  ASSERT_EQ(GetUnclaimedBossRewardCount(me()), 1);
  run(claimBossChests());
  ASSERT_FALSE(claimed.empty());
  EXPECT_FALSE(claimed[0].isEmpty());
  EXPECT_EQ(GetUnclaimedBossRewardCount(me()), 0);
  run(claimBossChests());
  EXPECT_TRUE(claimed.empty());
}

TEST_F(PlayerComesBack, GetsWhatAVideoDoublesOnce) {
  save();
  utc += 8 * 3600;
  begin();
  const double coins = UnpaidEarnings().PassiveCoinReward;
  const double before = me().wallet.getResourceAmount(data::ResourceType::Coin);
  begin();
  EXPECT_EQ(UnpaidEarnings().PassiveCoinReward, coins) << "the plug was pulled before he had seen it";
  CmdClaimPassiveRewards(2);
  save();
  begin();
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Coin), before + 2 * coins);
  EXPECT_EQ(UnpaidEarnings().PassiveCoinReward, 0);
}

TEST_F(PlayerComesBack, ClaimsMissionsOneByOneUntilNewOnesCome) {
  auto& missions = me().progress.CurrentMissionSet->Instances;
  ASSERT_EQ(missions.size(), 7u);
  run(CmdEndMission(missions[0]));
  EXPECT_FALSE(missions[0].RewardClaimed) << "it is not done";

  for (auto& mission : missions) mission.StartValue = -1e6;
  int ended = 0;
  const auto hold = playerEvents().MissionEnded.connect([&](Ref<MissionInstance>) { ++ended; });
  const auto before = profile();
  for (auto& mission : missions) run(CmdEndMission(mission));
  EXPECT_EQ(ended, 7);
  EXPECT_EQ(me().progress.CompletedMissions, 7);
  EXPECT_EQ(me().progress.CumulativeHeroStats.TotalMissionSetsCompleted, 1);
  EXPECT_NE(profile(), before) << "they bring something";
  run(CmdEndMission(missions[0]));
  EXPECT_EQ(ended, 7) << "once each";

  utc = me().progress.CurrentMissionSet->EndTime;
  run(CmdStartMissionSet());
  EXPECT_FALSE(me().progress.CurrentMissionSet->Instances[0].RewardClaimed);
}
}  // namespace
}  // namespace GameLogic
