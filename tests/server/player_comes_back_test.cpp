// Tests what the game does with the profile that the server stores, over several sessions.
#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/economy/costs.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/tables/archive.h"
#include "engine/device/application.h"
#include "engine/system/files.h"
#include "fight/boot/server_steps.h"
#include "player/commands/claims.h"
#include "player/commands/missions.h"
#include "player/commands/offers.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/commands/store.h"
#include "player/events/gameplay_events.h"
#include "player/missions/missions.h"
#include "player/prestige/prestige_command.h"
#include "player/profile/district_utils.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/passive_treasure_gain_system.h"
#include "player/profile/player_factory.h"
#include "returning_player.h"
#include "services/offers/offer.h"

namespace GameLogic {
namespace {
using PlayerComesBack = ReturningPlayer;

std::vector<Reward> claimed;
Routine<> claimBossChests() {
  claimed = co_await CmdClaimRewards(data::RewardSourceType::Boss,
                                     {.words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY});
}

TEST_F(PlayerComesBack, FindsHisProfileUnchanged) {
  EXPECT_EQ(me().squad.Loadout.MonsterIds.size(), 1u);
  EXPECT_EQ(me().progress.LastCompletedDistrict, -1);
  ASSERT_TRUE(me().progress.CurrentMissionSet);

  CmdGainMonster("gorilla");
  CmdGainResources(data::ResourceType::Coin, 1234);
  me().progress.LastCompletedDistrict = 4;
  me().progress.CumulativeHeroStats->MonstersKilled = 60;
  me().squad.ActiveCharacterIndex = 1;
  const std::string left = profile();
  save();
  start();  // a new server, which loads the stored profile
  begin();
  EXPECT_EQ(profile(), left);
}

// During a frenzy, the server hears of a won district only at the next save.
TEST_F(PlayerComesBack, KeepsADistrictThatHeWonJustBeforeTheGameWasKilled) {
  save();
  for (int i = 0; i < 3; ++i) pass();  // the first copy of the profile
  me().squad.BerserkActive = true;
  me().progress.LastCompletedDistrict = 7;
  gameplayEvents().RoomCompleted({});
  pass();
  begin();
  EXPECT_EQ(me().progress.LastCompletedDistrict, 7);
}

TEST_F(PlayerComesBack, GetsOfflineEarningsOnceEvenWithoutASave) {
  const auto coins = [&] { return me().wallet.getResourceAmount(data::ResourceType::Coin); };
  save();
  CmdClaimPassiveRewards();
  EXPECT_EQ(me().shop.UnshownEarnings.NumMinionKills, 0);
  utc += 8 * 3600;
  begin();
  const double before = coins();
  me().shop.UnshownEarnings.NumFloorCompletions = online::maxDistrict + 1;
  CmdClaimPassiveRewards();
  CmdClaimPassiveRewards();
  EXPECT_EQ(me().shop.UnshownEarnings.NumFloorCompletions, online::maxDistrict)
      << "there are no districts after the last one";
  const double earned = me().shop.UnshownEarnings.PassiveCoinReward;
  EXPECT_GT(earned, 0);
  EXPECT_EQ(coins(), before + earned);

  begin();  // a new start: the game was killed before it could save
  CmdClaimPassiveRewards();
  EXPECT_EQ(coins(), before + earned);
  save();
  begin();
  CmdClaimPassiveRewards();
  EXPECT_EQ(coins(), before + earned) << "after a save, the server must know that the earnings are paid";
}

// Base of tests in which the player can leave the app and come back, and requests or answers can get lost.
struct PlayerOnABadNetwork : ReturningPlayer {
  int resets = 0;
  Subscription onReset = App::Binder::EventBus.HardReset.connect([this](App::GameLoadType) { ++resets; });

  PlayerOnABadNetwork() {
    systems->add<PassiveTreasureGainSystem>();
    me().progress.CumulativeHeroStats->HighestFloor = 5;
    save();
  }
  double coins() { return me().wallet.getResourceAmount(data::ResourceType::Coin); }
  int defeatedWhileAway() { return me().shop.UnshownEarnings.NumMinionKills; }
  void away(int seconds) {
    application().paused(true);
    utc += seconds;
    clock.utc = utc;
    application().paused(false);
  }
  // Returns a network that loses requests whose URL contains `path`. If `arrives` is true, only their answers
  // are lost.
  SendFunction sendWithLosses(std::string path, bool arrives) {
    return [=, this](const HttpRequest& request, const online::Reply& reply) {
      if (request.address.find(path) == std::string::npos) return testServer->answer(request, reply);
      if (arrives) testServer->answer(request, [](HttpResponse) {});
      reply({.error = "lost"});
    };
  }
};

TEST_F(PlayerOnABadNetwork, GetsOfflineEarningsOnceForEachHour) {
  constexpr int perEnemy = 120;  // seconds of absence that pay as much as one defeated defender
  for (const bool arrives : {false, true}) {
    SCOPED_TRACE(arrives ? "the saves arrive, their answers do not" : "no save arrives");
    me().shop.UnshownEarnings = {};
    sendToServer = sendWithLosses("user/save", arrives);
    away(60 * perEnemy);
    waitFor([&] { return defeatedWhileAway() == 60; });
    for (int i = 0; i < 20; ++i) pass();
    const double before = coins();
    away(6 * perEnemy);
    waitFor([&] { return defeatedWhileAway() == 66; });
    EXPECT_NEAR(coins() - before, me().shop.UnshownEarnings.PassiveCoinReward / 11, 1);
    sendToServer = sendWithoutLosses();
    save();
  }

  sendToServer = sendWithLosses("user/login", false);
  me().shop.UnshownEarnings = {};
  for (const int hours : {5, 1, 1}) {
    away(hours * 3600);
    for (int i = 0; i < 5; ++i) pass();
  }
  EXPECT_EQ(defeatedWhileAway(), 0);
  sendToServer = sendWithoutLosses();
  waitFor([&] { return defeatedWhileAway() > 0; });
  for (int i = 0; i < 500; ++i) pass();
  EXPECT_EQ(defeatedWhileAway(), 7 * 3600 / perEnemy);
  EXPECT_EQ(resets, 0);
}

// Players earn coins while the game is in the background. If saving fails there for an hour, this hour must
// still be paid.
TEST_F(PlayerOnABadNetwork, GetsOfflineEarningsForAllHoursInTheBackground) {
  for (const bool isSavedAtLast : {false, true}) {
    SCOPED_TRACE(isSavedAtLast ? "the network is back before he is" : "the phone dies without a network");
    save();
    sendToServer = sendWithLosses("user/save", false);
    application().paused(true);
    const auto saving = execute(CmdSavePlayerDataToOnlineStorage());
    for (int minutes = 0; minutes < 60; ++minutes) {
      clock.utc = utc += 60;
      for (int i = 0; i < 60; ++i) pass();
    }
    if (isSavedAtLast) {
      sendToServer = sendWithoutLosses();
      save();
    }
    end();
    clock.utc = utc += 3600;
    sendToServer = sendWithoutLosses();
    begin();
    application().paused(false);
    CmdClaimPassiveRewards();
    EXPECT_EQ(defeatedWhileAway(), 60);
  }
}

// The player can leave the app while the game still starts. He must get offline earnings for this time, too.
TEST_F(PlayerOnABadNetwork, GetsOfflineEarningsForTimeAwayDuringTheStart) {
  clock.utc = utc += 3600;
  begin();
  clock.utc = utc += 3600;
  run(createPlayerFromLogin());
  CmdClaimPassiveRewards();
  EXPECT_EQ(defeatedWhileAway(), 60);
}

// After a long time in the background, the game must go on, or restart if another device has logged in
// meanwhile.
TEST_F(PlayerOnABadNetwork, RestartsOnlyIfAnotherDeviceHasLoggedIn) {
  CmdGainResources(data::ResourceType::Diamond, 500);
  save();
  const auto drawn = game->server.Send(online::requests::GetGachaReward{});
  waitFor([&] { return drawn.IsSuccessful(); });
  away(7200);
  waitFor([&] { return defeatedWhileAway() == 60; });

  sendToServer = sendWithLosses("user/save", true);
  execute(CmdSavePlayerDataToOnlineStorage());
  for (int i = 0; i < 20; ++i) pass();
  sendToServer = sendWithoutLosses();
  away(7200);
  waitFor([&] { return defeatedWhileAway() == 120; });
  EXPECT_EQ(resets, 0);

  save();
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  other.secret = game->platform.users.CurrentUser()->findAuthService("guid")->ID;
  other.logIn();
  // profile() logs the other device in. On this device, the game must then restart with the server's profile.
  other.profile();
  away(7200);
  waitFor([&] { return resets == 1; });
  EXPECT_EQ(defeatedWhileAway(), 120);
}

TEST_F(PlayerOnABadNetwork, CompletesASaveThatAPauseHasInterrupted) {
  sendToServer = sendWithLosses("user/save", false);
  const auto saving = execute(CmdSavePlayerDataToOnlineStorage());
  for (int i = 0; i < 5; ++i) pass();
  sendToServer = sendWithoutLosses();
  away(7200);
  waitFor([&] { return saving.IsComplete(); });
  EXPECT_TRUE(saving.Data());
  EXPECT_EQ(defeatedWhileAway(), 60);
}

// A second login could arrive after another phone has logged in, and take the account over from that phone.
TEST_F(PlayerOnABadNetwork, SendsOneLoginIfTwoAreStarted) {
  int logins = 0;
  sendToServer = [this, &logins](const HttpRequest& request, const online::Reply& reply) {
    logins += request.address.ends_with("/zqt/user/login");
    sendWithoutLosses()(request, reply);
  };
  game->LogIntoServer();
  pass();
  const auto login = game->LogIntoServer();
  waitFor([&] { return login.IsSuccessful(); });
  for (int i = 0; i < 50; ++i) pass();
  EXPECT_EQ(logins, 1);
}

TEST_F(PlayerOnABadNetwork, GetsOfflineEarningsAgainAfterAFastClockIsCorrected) {
  away(86400);
  waitFor([&] { return defeatedWhileAway() > 0; });
  clock.utc = utc -= 86400;
  save();
  int before = defeatedWhileAway();
  away(7200);
  waitFor([&] { return defeatedWhileAway() > before; });

  before = defeatedWhileAway();
  application().paused(true);
  utc += 7200;
  clock.utc -= 86400;
  application().paused(false);
  waitFor([&] { return defeatedWhileAway() > before; });
}

// If the server's clock goes back by hours, stored times can lie in the future. The game must then restart to
// correct them.
TEST_F(PlayerOnABadNetwork, GetsAHardResetAfterAClockThatWasAheadIsCorrected) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  for (const int back : {30, 3 * 3600}) {
    EXPECT_EQ(resets, 0) << "a change by some seconds must not cause a hard reset";
    pass();
    CmdGainResources(data::ResourceType::Diamond, 100);
    clock.utc = utc -= back;
    for (int i = 0; i < 50; ++i) pass();
  }
  EXPECT_EQ(resets, 1);
  const double left = gems();
  begin();
  EXPECT_EQ(gems(), left);
}

// If the server's clock goes back by hours, the game saves and restarts. It must also restart if the player
// leaves the app before the save is complete.
TEST_F(PlayerOnABadNetwork, GetsAHardResetEvenIfHeLeavesTheAppBeforeIt) {
  pass();
  sendToServer = sendWithLosses("user/save", false);
  clock.utc = utc -= 3 * 3600;
  for (int i = 0; i < 5; ++i) pass();
  away(7200);
  sendToServer = sendWithoutLosses();
  for (int i = 0; i < 1000 && resets == 0; ++i) pass();
  EXPECT_EQ(resets, 1);
}

// The server has granted a gift, but its answer was lost. The game must then load the profile again:
// otherwise its next save would remove the gift.
TEST_F(PlayerOnABadNetwork, GetsAGiftWhoseAnswerWasLostDaysAgo) {
  struct Absence {
    int days;
    std::string letter;
    data::ResourceType gift;
  };
  // The answer to the claim of a gift is lost. 3 days later, the game repeats the request, but the server has
  // deleted the answer. 31 days later, the game does not even repeat the request.
  for (const auto& [days, letter, gift] :
       {Absence{3, "welcome", data::ResourceType::Diamond}, Absence{31, "away", data::ResourceType::Coin}}) {
    SCOPED_TRACE(days);
    const double before = me().wallet.getResourceAmount(gift);
    resets = 0;
    if (days > 28)
      // In the first districts, the game does not log in for offline earnings when the player returns to the
      // app.
      me().progress.CumulativeHeroStats->HighestFloor = 0;
    sendToServer = sendWithLosses("inbox/collect", true);
    execute(CmdClaimLetter(letter));
    for (int i = 0; i < 10; ++i) pass();
    away(days * 86400);
    sendToServer = sendWithoutLosses();
    waitFor([&] { return resets == 1; });
    begin();
    systems->add<PassiveTreasureGainSystem>();
    EXPECT_GT(me().wallet.getResourceAmount(gift), before);
  }
}

// Without this save, an older profile from the player's other phone could undo what he wins on this phone.
TEST_F(PlayerComesBack, SavesRightAfterTheStart) {
  save();
  const std::string before = *me().Saves.begin();
  begin();
  CmdClaimPassiveRewards();
  for (int i = 0; i < 10; ++i) pass();
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  other.secret = game->platform.users.CurrentUser()->findAuthService("guid")->ID;
  other.logIn();
  EXPECT_NE(lastChangeIdOf(other.profile()), before);
}

TEST_F(PlayerComesBack, ClaimsABossChestOnce) {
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

// The game was closed while it could not save. At the next start, the player must still have what he had won.
TEST_F(PlayerComesBack, KeepsProgressThatCouldNotBeSaved) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  const auto winWithoutASave = [&](std::function<void()> then = [] {}) {
    sendToServer = [this](const HttpRequest& request, const online::Reply& reply) {
      if (!request.address.ends_with("user/save")) testServer->answer(request, reply);
    };
    CmdGainResources(data::ResourceType::Diamond, 1000);
    for (int i = 0; i < 60; ++i) pass();
    then();
    end();
    sendToServer = sendWithoutLosses();
  };
  const double before = gems();
  winWithoutASave();
  begin();
  EXPECT_EQ(gems(), before + 1000);
  CmdGainResources(data::ResourceType::Diamond, -500);
  save();
  begin();
  EXPECT_EQ(gems(), before + 500) << "progress on the device that is older than the save must be ignored";

  winWithoutASave([&] {
    run(CmdClaimLetter("welcome"));
    for (int i = 0; i < 5; ++i) pass();
  });
  begin();
  const double withGift = gems();
  EXPECT_GT(withGift, before + 1500);
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  other.secret = game->platform.users.CurrentUser()->findAuthService("guid")->ID;
  winWithoutASave([&] {
    other.logIn();
    other.profile();
  });
  begin();
  EXPECT_EQ(gems(), withGift) << "after a login of another phone, progress on this one must be ignored";
}

// The server refuses a request because the game's state does not fit its own. The next start must then load
// the server's profile, even if the game is killed right after the refusal.
TEST_F(PlayerComesBack, LoadsTheServersProfileAfterARefusal) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  save();
  const double saved = gems();
  me().wallet.setResourceAmount(data::ResourceType::Diamond, saved + 1000);
  for (int i = 0; i < 60; ++i)
    pass();  // 6 s: the profile is copied to the device, but not yet saved on the server
  const auto refused = game->server.Send(online::requests::FinishBerserk{});  // no frenzy has begun
  waitFor([&] { return refused.IsComplete(); });
  for (int i = 0; i < 5; ++i) pass();
  begin();
  EXPECT_EQ(gems(), saved);
}

// The server has granted a claim, but its answer was lost. Two days later it refuses the repeated claim.
// While the player sees this error, no save may replace the profile that has the gift.
TEST_F(PlayerOnABadNetwork, KeepsAGrantedGiftWhileAnErrorIsShown) {
  const auto xpPotions = [&] { return me().wallet.getPotionAmount(data::PotionType::Xp); };
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  const double before = xpPotions() + gems();
  // A player in the first districts gets no offline earnings, so the game does not log in to fetch them when
  // he returns.
  me().progress.CumulativeHeroStats->HighestFloor = 0;
  sendToServer = sendWithLosses("inbox/collect", true);
  execute(CmdClaimLetter("welcome"));
  for (int i = 0; i < 10; ++i) pass();
  away(2 * 86400);
  sendToServer = sendWithoutLosses();
  const auto isRefused = [] {
    const auto& popup = online::serverErrorPopup();
    return popup.IsOpen() && popup.status().ErrorCode == online::ErrorCode::SaveDataForIncorrectMode;
  };
  bool hasReplacedError = false;
  // For a minute, the player closes every error except the server's refusal.
  for (int i = 0; i < 600; ++i) {
    transport.update();
    // In the game, another request's error can replace the server's refusal in the popup. Simulate this once,
    // with the error for a time-out.
    if (isRefused() && !std::exchange(hasReplacedError, true))
      online::serverErrorPopup().Show(online::timeOut);
    if (online::serverErrorPopup().IsOpen() && !isRefused()) online::serverErrorPopup().Retry();
    frames(1, 0.1);
  }
  EXPECT_TRUE(isRefused());
  begin();
  EXPECT_GT(xpPotions() + gems(), before);
}

// After a hard reset (a restart of the game), no save reaches the server. The next start must still restore
// the player's progress.
TEST_F(PlayerComesBack, KeepsProgressThatCouldNotBeSavedAfterAHardReset) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  run(CmdClaimLetter("welcome"));
  logIn();
  sendToServer = [this](const HttpRequest& request, const online::Reply& reply) {
    if (!request.address.ends_with("user/save")) testServer->answer(request, reply);
  };
  CmdGainResources(data::ResourceType::Diamond, 1000);
  const double left = gems();
  for (int i = 0; i < 60; ++i) pass();
  end();
  sendToServer = sendWithoutLosses();
  begin();
  EXPECT_EQ(gems(), left);
}

Routine<> buy(std::string window) { co_await CmdBuyFromShelf(window, 0); }
Routine<> refreshShelf() { co_await sendInBackground(online::requests::RefreshFOMOState{}); }

// A save in the middle of a purchase would hold the lower amount of gems, but not yet the goods.
TEST_F(PlayerComesBack, OwnsGoodsThatHeBoughtDuringASave) {
  CmdGainResources(data::ResourceType::Diamond, 10'000);
  run(refreshShelf());
  save();
  std::vector<std::function<void()>> late;
  sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
    testServer->answer(request,
                       [&late, reply](HttpResponse answer) { late.push_back([=] { reply(answer); }); });
  };
  const auto buying = execute(CmdBuyFromShelf(me().shop.FOMOState.SetID, 0));
  waitFor([&] { return !late.empty(); });
  const auto saving = execute(CmdSavePlayerDataToOnlineStorage());
  pass();
  sendToServer = sendWithoutLosses();
  for (auto& answer : late) answer();
  waitFor([&] { return buying.IsComplete() && saving.IsComplete(); });
  ASSERT_FALSE(buying.Data().empty());
  const std::string left = profile();
  begin();
  EXPECT_EQ(profile(), left);
}

// If the profile from the new login did not have the gift, the next save would remove the gift.
TEST_F(PlayerComesBack, GetsAGiftThatWasClaimedDuringANewLogin) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  const double before = gems();
  std::function<void()> arrive;
  sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
    if (request.address.find("inbox/collect") == request.address.npos)
      return testServer->answer(request, reply);
    arrive = [this, request, reply] { testServer->answer(request, reply); };
  };
  execute(CmdClaimLetter("welcome"));
  waitFor([&] { return bool(arrive); });
  const auto login = game->LogIntoServer();
  for (int i = 0; i < 5; ++i) pass();
  arrive();
  waitFor([&] { return login.IsSuccessful(); });
  PlayerFactory::CreatePlayer(game->LoginAnswer().PlayerData);
  EXPECT_GT(gems(), before);
}

// An old save reaches the server after the player has claimed a gift. The save must not remove the gift.
TEST_F(PlayerComesBack, KeepsAGiftWhenAnOldSaveArrivesLate) {
  const auto gems = [&] { return me().wallet.getResourceAmount(data::ResourceType::Diamond); };
  const double before = gems();
  std::function<void()> arrive;
  sendToServer = [&](const HttpRequest& request, const online::Reply& reply) {
    if (!request.address.ends_with("user/save")) return testServer->answer(request, reply);
    arrive = [this, request, reply] { testServer->answer(request, reply); };
  };
  execute(CmdSavePlayerDataToOnlineStorage());
  waitFor([&] { return bool(arrive); });
  execute(CmdClaimLetter("welcome"));
  game->LogIntoServer();
  waitFor([&] { return gems() > before; });
  arrive();
  sendToServer = sendWithoutLosses();
  begin();
  EXPECT_GT(gems(), before);
  EXPECT_EQ(loggedErrors("The game server has not saved the profile"), 1);
}

TEST_F(PlayerComesBack, PaysForGoodsInTheirOwnCurrency) {
  writeFile(folder / "downloads/balancing_data-1.0.0.json",
            data::writeArchiveAsJson(
                {{"Data/DatabaseObjects/FomoStoreDatabase",
                  "for_tokens m_playerLevelMin=0 m_playerLevelMax=999\n  prestige_buff_3 common_10\n"}}));
  start();
  utc += 100'000;
  begin();
  run(refreshShelf());
  const std::string window = me().shop.FOMOState.SetID;
  ASSERT_TRUE(window.starts_with("for_tokens"));
  const auto tokens = [&] { return me().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency); };
  const double gems = me().wallet.getResourceAmount(data::ResourceType::Diamond);
  run(buy(window));
  EXPECT_FALSE(me().shop.FOMOState.StoreItems[0].IsClaimed)
      << "without tokens, the player must not get the goods";

  const double price = tableRow<data::CostDatabase>("prestige_buff_3")->m_currencyPrestige;
  CmdGainResources(data::ResourceType::PrestigeCurrency, price + 1);
  save();
  run(buy(window));
  EXPECT_TRUE(me().shop.FOMOState.StoreItems[0].IsClaimed);
  EXPECT_EQ(tokens(), 1);
  begin();  // restarts the game without a save, so that it loads the amounts that the server has stored
  EXPECT_EQ(tokens(), 1);
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Diamond), gems);
}

TEST_F(PlayerComesBack, IsNotOfferedAgainWhatHeBoughtOnAnotherDevice) {
  const auto isOffered = [] {
    return std::ranges::count(App::OfferLocator::LocateOffers(), "gems", &App::Offer::Id) > 0;
  };
  ASSERT_TRUE(isOffered());
  run(CmdRequestPaidGoods("gems"));
  begin();
  EXPECT_FALSE(isOffered()) << "the player would pay again and get nothing";
}

TEST_F(PlayerComesBack, KeepsBossChestsOfAFrenzyButNotTheirCoinsAfterAPrestige) {
  me().progress.LastCompletedDistrict = 1;
  save();
  const auto begun = game->server.Send(online::requests::StartBerserk{});
  waitFor([&] { return begun.IsSuccessful(); });
  me().progress.LastCompletedDistrict = 9;
  save();  // the game also saves during the frenzy
  const auto ended = game->server.Send(online::requests::FinishBerserk{
      .NewFloor = 11,
      .Perks = {},
      .Upgrades = {},
      .Wallet = {OnlineSaveLoadHelper::LocalWalletToRemoteWallet(me().wallet)}});
  waitFor([&] { return ended.IsSuccessful(); });
  const int bosses = DistrictUtils::GetBossKillCountFromDistrict(me(), 10) -
                     DistrictUtils::GetBossKillCountFromDistrict(me(), 2);
  EXPECT_GT(bosses, 1);
  EXPECT_EQ(GetUnclaimedBossRewardCount(me()), bosses);

  run(CmdPrestige());
  for (auto& chest : me().shop.UnclaimedRewards) EXPECT_EQ(chest.total(data::ResourceType::Coin), 0);
  run(claimBossChests());
  ASSERT_FALSE(claimed.empty());
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Coin), 0);
  EXPECT_EQ(me().wallet.getResourceAmount(data::ResourceType::Perk), 0);
}

TEST_F(PlayerComesBack, ClaimsMissionsOneByOneUntilNewOnesCome) {
  auto& missions = me().progress.CurrentMissionSet->Instances;
  ASSERT_EQ(missions.size(), 7u);
  auto& kill = *std::ranges::find(missions, "kill_enemies_first",
                                  [](auto& mission) { return mission.Mission->m_goalID; });
  run(CmdEndMission(kill));
  EXPECT_FALSE(kill.RewardClaimed) << "an unfinished mission must not be paid";

  save();  // the server now has the profile without the kills that follow
  me().progress.CumulativeHeroStats->MonstersKilled += kill.Mission->m_requirement;
  run(CmdEndMission(kill));
  EXPECT_TRUE(kill.RewardClaimed);

  for (auto& mission : missions) mission.StartValue = -1e6;
  int ended = 1;
  const auto hold = playerEvents().MissionEnded.connect([&](Ref<MissionInstance>) { ++ended; });
  const auto before = profile();
  for (auto& mission : missions) run(CmdEndMission(mission));
  EXPECT_EQ(ended, 7);
  EXPECT_EQ(me().progress.CompletedZQTMissions, 7);
  EXPECT_EQ(me().progress.CumulativeHeroStats->TotalMissionSetsCompleted, 1);
  EXPECT_NE(profile(), before) << "finished missions must bring rewards";
  run(CmdEndMission(missions[0]));
  EXPECT_EQ(ended, 7) << "each mission must be paid once";

  utc = me().progress.CurrentMissionSet->EndTime;
  run(CmdStartMissionSet());
  const MissionSet& next = *me().progress.CurrentMissionSet;
  EXPECT_FALSE(next.Instances[0].RewardClaimed);

  me().progress.CurrentMissionSet->Instances[0].StartValue = -1e6;
  const double end = next.EndTime;
  utc = end;
  run(CmdStartMissionSet());
  EXPECT_GT(next.EndTime, end) << "new missions come even if the player has not claimed the old ones";
  EXPECT_EQ(GetNumRewardableMissions(me().progress), 0);
}
}  // namespace
}  // namespace GameLogic
