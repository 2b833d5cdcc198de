// Tests claims of rewards, purchases and a prestige: success, refusal, and a game that is killed in between.
#include "player/commands/claims.h"

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/economy/prestige.h"
#include "data/economy/rewards.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "player/commands/ask.h"
#include "player/commands/missions.h"
#include "player/commands/offers.h"
#include "player/commands/resources.h"
#include "player/commands/store.h"
#include "player/prestige/prestige_buffs.h"
#include "player/prestige/prestige_command.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"
#include "player/rewards/remote_reward.h"
#include "returning_player.h"

namespace GameLogic {
namespace {
using App::ConfigUi::CeremonyEntries;
using data::ResourceType, data::RewardSourceType;

struct Claims : ReturningPlayer {
  // Returns as one text what the player owns, his rank, and which missions he has claimed.
  std::string belongings() {
    const auto all = OnlineSaveLoadHelper::LocalDataToRemoteData(me());
    std::string missions;
    for (auto& mission : all.MissionCollection.Missions) missions += mission.Claimed ? "x" : "-";
    return toJson(all.Wallet).text() + toJson(all.Items).text() + toJson(all.Level).text() +
           toJson(all.Monsters).text() + std::to_string(me().collection.PetCollection.size()) +
           toJson(all.User.PrestigeBuffs).text() + missions +
           std::to_string(me().shop.UnclaimedRewards.size());
  }

  // keepServer() copies the server's database. returnTo() restores the copy, and starts the game again.
  void keepServer() {
    testServer.reset();
    std::filesystem::copy_file(folder / "server.sqlite", folder / "kept",
                               std::filesystem::copy_options::overwrite_existing);
    start();
  }
  void returnTo(const std::map<std::string, std::string>& broken = {}) {
    testServer.reset();
    std::filesystem::copy_file(folder / "kept", folder / "server.sqlite",
                               std::filesystem::copy_options::overwrite_existing);
    // Otherwise the server would take the newer profile from there.
    std::filesystem::remove_all(folder / "profiles");
    faults = broken;
    start();
    begin();
  }
  // Prepares a claim and copies the server's database. Returns what the player owns before the claim.
  std::string belongingsBefore(void (*prepare)(Claims&)) {
    prepare(*this);
    save();
    keepServer();
    begin();
    return belongings();
  }
  void winBossChest() {
    me().progress.LastCompletedDistrict = 2;
    save();
    const auto won = game->server.Send(online::requests::CompleteFloor{});
    waitFor([&] { return won.IsSuccessful(); });
  }
};

struct Deed {
  const char* name;
  const char* path;
  void (*prepare)(Claims&);
  RoutineBody (*begin)(Claims&);
};

template <class Request>
Routine<> logOnce(Request request) {
  co_await sendInBackground(request);
}

Routine<> consumeWaitingChest() {
  CmdConsumeReward(player().shop.UnclaimedRewards.front());
  co_return;
}

const Deed deeds[] = {
    {"a mission", "claim_mission",
     [](Claims& test) { test.me().progress.CurrentMissionSet->Instances[0].StartValue = -1e6; },
     [](Claims& test) -> RoutineBody {
       return CmdEndMission(test.me().progress.CurrentMissionSet->Instances[0]);
     }},
    {"a boss's chest", "claim_reward_list", [](Claims& test) { test.winBossChest(); },
     [](Claims&) -> RoutineBody {
       return CmdClaimRewards(RewardSourceType::Boss, {.words = CeremonyEntries::BOSS_VICTORY});
     }},
    {"a boost for tokens", "buy_prestige_buff",
     [](Claims&) { CmdGainResources(ResourceType::PrestigeCurrency, 1000); },
     [](Claims& test) -> RoutineBody {
       const auto& offer = test.me().shop.PrestigeBuffOffers.front();
       return CmdBuyPrestigeBuff(offer.BuffId, offer.Level);
     }},
    {"goods from the shelf", "fomo/claim",
     [](Claims& test) {
       CmdGainResources(ResourceType::Diamond, 1000);
       test.run(logOnce(online::requests::RefreshFOMOState{}));
     },
     [](Claims& test) -> RoutineBody { return CmdBuyFromShelf(test.me().shop.FOMOState.SetID, 0); }},
    {"an offer", "offer/buy", [](Claims&) {},
     [](Claims&) -> RoutineBody { return CmdRequestPaidGoods("gems"); }},
    {"what was in it", "claim_reward_list",
     [](Claims& test) { test.run(CmdRequestPaidGoods("first_time_offer")); },
     [](Claims&) -> RoutineBody { return CmdClaimPurchases(); }},
    {"a video", "ivi/claim", [](Claims& test) { test.run(CmdRefreshIVIState()); },
     [](Claims& test) -> RoutineBody {
       const auto& state = test.me().shop.IVIState;
       const Reward promised(*tableRow<data::RewardsDatabase>(state.SingleRewardID), state.SingleMonsterID);
       return CmdClaimIVIReward(online::requests::IVIType::Single, false, promised,
                                GameBonusUtils::TRACKING_SINGLE_BONUS);
     }},
};

TEST_F(Claims, AreNeverLostAndNeverCountTwice) {
  for (auto& deed : deeds) {
    SCOPED_TRACE(deed.name);
    const std::string before = belongingsBefore(deed.prepare);

    run(deed.begin(*this));
    save();
    const std::string after = belongings();
    EXPECT_NE(after, before);
    begin();
    EXPECT_EQ(belongings(), after) << "the claim must still count after a restart";

    returnTo({{deed.path, "refuse"}});
    EXPECT_EQ(belongings(), before);
    run(deed.begin(*this));
    EXPECT_EQ(belongings(), before) << "a refused claim must change nothing";

    for (const bool arrives : {false, true}) {
      returnTo();
      for (int i = 0; i < 60; ++i) pass();  // enough time for the game to save its state on the device
      const auto whole = sendToServer;
      sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
        if (request.address.find(deed.path) == std::string::npos) return whole(request, reply);
        if (arrives) testServer->answer(request, [](HttpResponse) {});
      };
      execute(deed.begin(*this));
      for (int i = 0; i < 5; ++i) pass();
      sendToServer = whole;
      begin();
      EXPECT_EQ(belongings(), arrives ? after : before)
          << "killed, the request " << (arrives ? "arrived" : "lost");
    }
    returnTo();
  }
}

// The server must refuse a claim that arrives after the next login: the game would not know of the reward,
// and would remove it with its next save.
TEST_F(Claims, AreRefusedIfTheyArriveAfterTheNextLogin) {
  for (auto& deed : deeds) {
    SCOPED_TRACE(deed.name);
    const std::string before = belongingsBefore(deed.prepare);
    std::optional<HttpRequest> late;
    sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
      if (request.address.find(deed.path) == std::string::npos) return testServer->answer(request, reply);
      late = request;
      reply({.error = "lost"});
    };
    execute(deed.begin(*this));
    waitFor([&] { return late.has_value(); });
    while (!game->server.idle()) {
      App::Binder::EventBus.OnBeginHardReset();
      pass();
    }
    sendToServer = sendWithoutLosses();
    const auto login = game->LogIntoServer();
    waitFor([&] { return login.IsSuccessful(); });
    ask(*late);
    PlayerFactory::CreatePlayer(game->LoginAnswer().PlayerData);
    EXPECT_EQ(belongings(), before);
    run(deed.begin(*this));
    EXPECT_NE(belongings(), before) << "the player must be able to claim it again";
    returnTo();
  }
}

TEST_F(Claims, CountOnceIfThePlayerTapsTwice) {
  for (auto& deed : deeds) {
    // Skip the gift for watching a video. It may count twice, because the player can watch several videos.
    if (deed.name == std::string("a video")) continue;
    SCOPED_TRACE(deed.name);
    deed.prepare(*this);
    save();
    keepServer();
    run(deed.begin(*this));
    const std::string once = belongings();
    returnTo();
    const auto first = execute(deed.begin(*this)), second = execute(deed.begin(*this));
    waitFor([&] { return !first.running() && !second.running(); });
    EXPECT_EQ(belongings(), once);
  }
}

TEST_F(Claims, PrestigeCountsOnce) {
  me().progress.LastCompletedDistrict = 39;
  me().progress.NonCumulativeHeroStats->MonstersKilled = me().progress.CumulativeHeroStats->MonstersKilled =
      7;
  me().squad.Stats.SetStatLevel(data::BaseStat::AttackDamage, 7);
  CmdGainResources(ResourceType::Coin, 500);
  save();
  keepServer();
  const auto state = [&] {
    const Progress& progress = me().progress;
    return belongings() + std::to_string(progress.PrestigeLevel) + " " +
           std::to_string(progress.getCurrentFloor()) + " " +
           std::to_string(progress.NonCumulativeHeroStats->MonstersKilled);
  };
  const std::string before = state();
  me().shop.UnshownEarnings.PassiveCoinReward = 500;  // granted, but not shown to the player yet
  const auto first = execute(RoutineBody(CmdPrestige())), second = execute(RoutineBody(CmdPrestige()));
  waitFor([&] { return !first.running() && !second.running(); });
  const std::string after = state();
  EXPECT_EQ(me().progress.PrestigeLevel, 1);
  EXPECT_EQ(me().squad.Stats.GetStatLevel(data::BaseStat::AttackDamage), 0);
  EXPECT_EQ(me().progress.NonCumulativeHeroStats->MonstersKilled, 0);
  EXPECT_EQ(me().progress.CumulativeHeroStats->MonstersKilled, 7);
  EXPECT_GT(me().wallet.getResourceAmount(ResourceType::PrestigeCurrency), 0);
  EXPECT_EQ(me().shop.UnshownEarnings.PassiveCoinReward, 0)
      << "a prestige must also remove coins that were not shown yet";
  begin();
  EXPECT_EQ(state(), after);

  returnTo({{"user/prestige", "refuse"}});
  run(CmdPrestige());
  EXPECT_EQ(state(), before);

  returnTo({{"user/prestige", "drop"}});
  log.clear();
  execute(RoutineBody(CmdPrestige()));
  waitFor([&] { return log.find("user/prestige") != log.npos; });
  faults.clear();
  start();
  begin();
  EXPECT_EQ(state(), after) << "the prestige must count if the game is killed before the answer";
}

TEST_F(Claims, PrestigePaysTokensForUnsavedDistrictsToo) {
  me().progress.LastCompletedDistrict = 9;
  save();
  // The server does not know of these districts yet, but a prestige must pay for them, too.
  me().progress.LastCompletedDistrict = 59;
  PrestigeUtils::CalculateMilestoneLevels(me());
  const double promised = PrestigeUtils::GetTotalPrestigeCurrencyAwardedAtPrestige(me());
  run(CmdPrestige());
  EXPECT_EQ(me().wallet.getResourceAmount(ResourceType::PrestigeCurrency), std::floor(promised));
}

// The server lists a chest as unclaimed until the game reports that it was opened.
TEST_F(Claims, OpenedChestsDoNotComeBack) {
  winBossChest();
  ASSERT_EQ(GetUnclaimedBossRewardCount(me()), 1);
  const auto pending = online::RewardResponseData{
      true, {OnlineSaveLoadHelper::LocalRewardToRemoteReward(me().shop.UnclaimedRewards.front())}};
  run(consumeWaitingChest());
  game->server.News.PendingRewards(pending);
  EXPECT_EQ(GetUnclaimedBossRewardCount(me()), 0);
  save();
  const std::string after = belongings();
  begin();
  EXPECT_EQ(belongings(), after);
}

TEST_F(Claims, LateRewardsAreRequestedSeveralTimes) {
  log.clear();
  const double begun = clock.unscaledTime;
  run(CmdRefreshUnclaimedRewards(3, RewardSourceType::Offerwall, 2));
  const auto asked = std::string(log);
  EXPECT_EQ(std::ranges::count(asked, '\n'), 3) << asked;
  EXPECT_NEAR(clock.unscaledTime - begun, 2 + 2 + 4, 1.5);
  winBossChest();
  log.clear();
  run(CmdRefreshUnclaimedRewards(3));
  EXPECT_EQ(std::ranges::count(log, '\n'), 1);
}

TEST_F(Claims, BoostsCannotBeBoughtBeyondTheirLastLevel) {
  CmdGainResources(ResourceType::PrestigeCurrency, 1e6);
  const std::string boost = "buff_frenzy_duration";
  for (int level = 1; level <= 12; ++level) run(CmdBuyPrestigeBuff(boost, level));
  EXPECT_EQ(std::ssize(me().collection.PrestigeBuffs[boost]),
            tableRow<data::PrestigeBuffOrderDatabase>(boost)->m_maxCount);
}

// Tries to buy each offer twice. The second attempt must change nothing.
TEST_F(Claims, EveryBoostOnOfferCanBeBoughtOnce) {
  CmdGainResources(ResourceType::PrestigeCurrency, 1e6);
  for (int i = 0; i < 20; ++i) {
    const PrestigeBuffOffer offer = me().shop.PrestigeBuffOffers.back();
    const auto& levels = me().collection.PrestigeBuffs[offer.BuffId];
    const size_t before = levels.size();
    run(CmdBuyPrestigeBuff(offer.BuffId, offer.Level));
    run(CmdBuyPrestigeBuff(offer.BuffId, offer.Level));
    ASSERT_EQ(levels.size(), before + 1) << offer.BuffId << " " << offer.Level;
  }
}

TEST_F(Claims, AchievementsPayEachTierOnce) {
  me().progress.CumulativeHeroStats->MonstersKilled = 1e9;
  const auto gems = [&] { return me().wallet.getResourceAmount(ResourceType::Diamond); };
  const double before = gems();
  const AchievementTier next = getFirstCompletableAchievement(me().progress);
  ASSERT_FALSE(next.id.empty());
  EXPECT_EQ(CmdClaimAchievement({next.id, 4}), 0);
  EXPECT_EQ(CmdClaimAchievement({"nothing", 2}), 0);
  const double paid = CmdClaimAchievement(next);
  EXPECT_GT(paid, 0);
  EXPECT_EQ(CmdClaimAchievement(next), 0) << "a second tap must pay nothing";
  save();
  begin();
  EXPECT_EQ(CmdClaimAchievement(next), 0) << "a second claim must pay nothing, also after a restart";
  EXPECT_EQ(gems(), before + paid);
}
}  // namespace
}  // namespace GameLogic
