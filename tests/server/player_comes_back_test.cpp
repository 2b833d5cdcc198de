// What the game makes of the profile that the server keeps, over several sessions.
#include "../logic/profile.h"
#include "home.h"
#include "logic/commands/execute.h"
#include "logic/commands/missions.h"
#include "logic/commands/resources.h"
#include "logic/commands/rewards.h"
#include "logic/player/gates.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
namespace {
struct PlayerComesBack : ServerTest, Profile {
  online::Transport transport{
      [this](const HttpRequest& request, const online::Reply& reply) { home->answer(request, reply); }};
  online::OnlineServiceManager* game = nullptr;

  PlayerComesBack() {
    clock.utc = utc;
    begin();
  }
  ~PlayerComesBack() override { game->object().destroyNow(); }

  Player& me() { return Profile::player(); }
  std::string profile() { return toJson(LocalDataToRemoteData(me())).text(); }

  void begin() {
    if (game) game->object().destroyNow();
    game = &online::OnlineServiceManager::create(scene.root(), transport, connection);
    Binder::OnlineServiceManager = *game;
    game->start(game->Connect());
    waitFor([&] { return game->platform.IsReady(); });
    const auto account = game->LogIntoPlatform();
    waitFor([&] { return account.IsSuccessful(); });
    const auto login = game->LogIntoServer();
    waitFor([&] { return login.IsSuccessful(); });
    CreatePlayer(game->LoginAnswer().PlayerData);
  }
  template <class Until>
  void waitFor(Until happened) {
    for (int i = 0; i < 100 && !happened(); ++i) {
      transport.update();
      frames(1, 0.1);
    }
    EXPECT_TRUE(happened());
  }
  void run(RoutineBody command) {
    const auto running = execute(std::move(command));
    waitFor([&] { return !running.running(); });
  }
};

std::vector<Reward> claimed;
Routine<> claimBossChests() { claimed = co_await CmdClaimRewards(data::RewardSourceType::Boss); }

TEST_F(PlayerComesBack, FindsWhatHeLeft) {
  EXPECT_EQ(me().squad.Loadout.MonsterIds.size(), 3u);
  EXPECT_EQ(me().progress.LastCompletedDistrict, -1);
  ASSERT_TRUE(me().progress.CurrentMissionSet);

  CmdGainResources(data::ResourceType::Coin, 1234);
  me().progress.LastCompletedDistrict = 4;
  me().progress.CumulativeHeroStats.MonstersKilled = 60;
  me().squad.ActiveCharacterIndex = 2;
  const std::string left = profile();
  const auto saved =
      game->server.Send(online::requests::Save{.Profile = {LocalDataToRemoteData(me())}, .EventId = {}});
  waitFor([&] { return saved.IsSuccessful(); });
  start();  // another day, another server
  begin();
  EXPECT_EQ(profile(), left);
}

TEST_F(PlayerComesBack, GetsWhatHisMonstersEarnedMeanwhileOnce) {
  const auto saved =
      game->server.Send(online::requests::Save{.Profile = {LocalDataToRemoteData(me())}, .EventId = {}});
  waitFor([&] { return saved.IsSuccessful(); });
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
  const auto saved =
      game->server.Send(online::requests::Save{.Profile = {LocalDataToRemoteData(me())}, .EventId = {}});
  waitFor([&] { return saved.IsSuccessful(); });
  const auto won = game->server.Send(online::requests::CompleteFloor{});
  waitFor([&] { return won.IsSuccessful(); });
  begin();
  ASSERT_EQ(GetUnclaimedBossRewardCount(me()), 1);
  run(claimBossChests());
  ASSERT_EQ(claimed.size(), 1u);
  EXPECT_FALSE(claimed[0].isEmpty());
  EXPECT_EQ(GetUnclaimedBossRewardCount(me()), 0);
  run(claimBossChests());
  EXPECT_TRUE(claimed.empty());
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
