// Tests boss hunts on the server. Each hunt has a profile of its own.
#include "data/tables/archive.h"
#include "data/world/hunt_calendar.h"
#include "engine/system/files.h"
#include "home.h"

using namespace online;

namespace {
struct Hunts : ServerTest {
  EventListData list() {
    player.ask(requests::FetchEventData{});
    return player.findPacket(packets::Events).value_or(EventListData{});
  }
  int awaitHunt() {
    for (;; utc += 86400) {
      for (auto& event : list().BossHuntEvents)
        if (event.StartTime <= utc && utc < event.EndTime) return event.EventID;
    }
  }
  EventUserStateData state(int event) {
    const auto states = player.findPacket(packets::EventUserState).value();
    return *std::ranges::find(states, event, &EventUserStateData::EventID);
  }
};
}  // namespace

TEST_F(Hunts, RunFiveDaysOfEachWeek) {
  int running = 0, last = 0;
  for (int day = 0; day < 28; ++day, utc += 86400) {
    player.logIn();
    const auto events = list().BossHuntEvents;
    ASSERT_FALSE(events.empty());
    const auto now =
        std::ranges::count_if(events, [&](auto& e) { return e.StartTime <= utc && utc < e.EndTime; });
    EXPECT_LE(now, 1);
    running += static_cast<int>(now);
    EXPECT_GT(events.back().StartTime, utc) << "the next hunt must always be known";
    EXPECT_GE(events.back().EventID, last);
    last = events.back().EventID;
    EXPECT_EQ(events.back().EventName, events.back().BossHuntId);
  }
  EXPECT_EQ(running, 20) << "a hunt must run on five days of each week";
}

TEST_F(Hunts, TheHalloweenHuntRunsOnHalloweenEachYear) {
  // In 2031, a hunt that returns every 52 weeks would miss Halloween. In 2042, times no longer fit into an
  // int.
  for (const double halloween : {1'951'236'000., 2'298'384'000.}) {  // 31 October 2031 and 2042
    utc = halloween;
    player.logIn();
    const BossHuntEventData hunt = list().BossHuntEvents.front();
    EXPECT_EQ(hunt.StringId, "HUNT_16_NAME");
    EXPECT_GT(hunt.EndTime, utc);
  }
}

// The guest of a hunt is the monster whose parts are the prize. The current hunt and the next one must keep
// their guests.
TEST_F(Hunts, KeepTheirGuestWhenTheCalendarChanges) {
  player.logIn();
  const int running = awaitHunt();
  const auto guests = [&] {
    std::vector<std::string> guests;
    for (auto& event : list().BossHuntEvents)
      if (event.EventID >= running)
        guests.push_back(event.MonsterId + " in " + event.StringId + " from " +
                         std::to_string(event.StartTime));
    return guests;
  };
  const auto before = guests();
  ASSERT_EQ(before.size(), 2u) << "the list must have this hunt and the next one";

  const std::string table(data::HuntCalendarData::table);
  std::string calendar = readFile(resources().file(table, ".txt"));
  const size_t first = calendar.find("  jan_01 ");
  std::string added = calendar.substr(first, calendar.find('\n', first) + 1 - first);
  calendar.insert(first, added.replace(2, 6, "new_01"));
  writeFile(folder / "downloads/balancing_data-1.0.0.json", data::writeArchiveAsJson({{table, calendar}}));
  start();
  player.logIn();
  EXPECT_EQ(guests(), before);
}

TEST_F(Hunts, HaveRivalsThatAreAsGoodAsThePlayer) {
  player.logIn();
  const int rank = player.profile().Level.Level;
  struct Hunter {
    int rank = 0, score = 0, best = 0;
  };
  std::vector<std::string> winners;
  // Defeats this many bosses in the next hunt. Returns the player's rank in the leaderboard, his score, and
  // the winner's score.
  const auto hunts = [&](int bosses) {
    BossHuntEventData hunt;
    while (hunt.EventID == 0) {
      utc += 86400;
      for (auto& event : list().BossHuntEvents)
        if (event.StartTime <= utc && utc < event.EndTime) hunt = event;
    }
    player.ask(requests::JoinBossHunt{hunt.EventID});
    const auto board = [&] {
      list();
      const auto boards = player.findPacket(packets::EventLeaderboardState).value();
      return std::ranges::find(boards, hunt.EventID, &EventLeaderboardData::EventID)->Entries;
    };
    int before = 0;
    for (utc = hunt.StartTime; utc < hunt.EndTime; utc += 6 * 3600) {
      player.logIn();
      const int best = board()[0].Score;
      EXPECT_GE(best, before) << "scores must never fall";
      before = best;
    }
    constexpr int secondsEach = 10;
    utc = hunt.EndTime - 1 - bosses * secondsEach;
    player.logIn();
    for (int i = 0; i < bosses; ++i) {
      utc += secondsEach;
      player.ask(requests::CompleteFloor{});
    }
    const auto end = board();
    const auto own = *std::ranges::find(end, 1, &EventLeaderboardEntryData::TrivaneId);
    EXPECT_EQ(std::ranges::count(winners, end[0].Alias), 0)
        << "the winner must not have been first or second in the last hunt";
    winners = {end[0].Alias, end[1].Alias};
    utc = hunt.EndTime + 3600;
    player.logIn();
    return Hunter{own.Rank, own.Score, end[0].Score};
  };
  const int first = 40 + rank / 2;
  const Hunter usual = hunts(first);
  EXPECT_EQ(usual.score, first);
  EXPECT_EQ(usual.rank, 13);
  EXPECT_NEAR(usual.best, 2.3 * first, 1);
  EXPECT_NEAR(hunts(6).best, 2.3 * first, 1) << "rivals must be as good as the player was in the hunt before";
  EXPECT_NEAR(hunts(0).best, 2.3 * first, 1)
      << "a hunt without a defeated boss must not make the next one easier";
  EXPECT_NEAR(hunts(12).best, 2.3 * first, 1);
  hunts(14);
  EXPECT_NEAR(hunts(12).best, 2.3 * first, 1) << "the best of the last three hunts must count";
  EXPECT_NEAR(hunts(12).best, 2.3 * 14, 1) << "older hunts must not count";
}

TEST_F(Hunts, HaveTheirOwnProfileAndPayAtTheEnd) {
  player.logIn();
  RemotePlayerData story = player.profile();
  story.Progress.CurrentFloor = 30;
  story.Wallet = {111, 5000, 33, 44};
  story.User.PrestigeBuffs = {{"buff_attack_damage", 1}};
  player.save(story);
  const size_t chestsAtHome = player.profile().UnclaimedRewards.size();
  while (list().BossHuntEvents.front().StartTime > utc) utc += 86400;
  const BossHuntEventData hunt = list().BossHuntEvents.front();
  player.refused(requests::SwitchToBossHunt{hunt.EventID});
  player.refused(requests::JoinBossHunt{hunt.EventID + 1});
  player.refused(requests::JoinBossHunt{-5});

  player.ask(requests::JoinBossHunt{hunt.EventID});
  EXPECT_EQ(player.findPacket(packets::EventProgressEventID), hunt.EventID);
  RemotePlayerData hunting = player.profile();
  EXPECT_EQ(hunting.Progress.CurrentFloor, 1);
  EXPECT_EQ(hunting.Wallet.SoftCurrency, 0);
  EXPECT_EQ(hunting.Wallet.PremiumCurrency, 5000);
  EXPECT_TRUE(hunting.User.PrestigeBuffs.empty());
  // Boosts cannot be bought during a hunt: the player would lose them when he returns to the story.
  player.refused(requests::BuyPrestigeBuff{"buff_attack_damage", 1});

  // The first victory in a hunt reaches a milestone. Its reward is a card, which becomes a buff when opened.
  player.ask(requests::CompleteFloor{});
  EXPECT_EQ(state(hunt.EventID).UserLeaderboardState.Score, 1);
  const auto cards = state(hunt.EventID).PendingRewards.MilestoneRewards;
  ASSERT_EQ(cards.size(), 1);
  EXPECT_EQ(cards[0].Rewards.at(0).CostID, "");
  const auto pending = player.findPacket(packets::PendingRewards)->Rewards;
  const auto chest = std::ranges::find(pending, cards[0].RewardHash, &RemoteRewardData::Hash);
  ASSERT_NE(chest, pending.end());
  EXPECT_EQ(chest->RewardType, "MilestoneBuff");
  EXPECT_EQ(player.ask(requests::ClaimRewards{{cards[0].RewardHash}}).Rewards.at(0).Hash,
            cards[0].RewardHash);
  EXPECT_EQ(state(hunt.EventID).BuffState.MilestoneBuffs.at(0).BuffID, cards[0].Rewards[0].RewardID);
  EXPECT_EQ(state(hunt.EventID).PendingRewards.MilestoneRewards.size(), 1)
      << "the card must stay in the list while the game shows it";
  player.ask(requests::ClaimRewards{{cards[0].RewardHash}});
  EXPECT_EQ(state(hunt.EventID).BuffState.MilestoneBuffs.size(), 1);
  player.profile();
  EXPECT_TRUE(state(hunt.EventID).PendingRewards.MilestoneRewards.empty());
  const auto bought = player.ask(requests::BuyVendorBuff{1}).Rewards;
  ASSERT_EQ(bought.size(), 3);
  EXPECT_EQ(state(hunt.EventID).BuffState.VendorBuffs.at(2).BuffRarity, data::BuffRarity::Epic);
  EXPECT_EQ(state(hunt.EventID).PendingRewards.MilestoneRewards.at(0).RewardHash, bought[0].Hash);

  hunting = player.profile();
  hunting.Progress.CurrentFloor = 3;
  hunting.Wallet.SoftCurrency = 7;
  EXPECT_EQ(player.refused(requests::Save{.Profile = {hunting}, .EventId = {}}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode);
  player.ask(requests::Save{.Profile = {hunting}, .EventId = hunt.EventID});
  player.ask(requests::SwitchToStoryMode{});
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 30);
  EXPECT_EQ(player.profile().Wallet.SoftCurrency, 111);
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, hunting.Wallet.PremiumCurrency);
  EXPECT_EQ(player.profile().User.PrestigeBuffs.size(), 1);
  player.ask(requests::SwitchToBossHunt{hunt.EventID});
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 3);

  const auto board = player.findPacket(packets::EventLeaderboardState)->at(0).Entries;
  EXPECT_EQ(std::ssize(board), hunt.MaxParticipationCount);
  EXPECT_TRUE(std::ranges::is_sorted(board, std::greater(), &EventLeaderboardEntryData::Score));
  EXPECT_EQ(std::ranges::count(board, 1, &EventLeaderboardEntryData::TrivaneId), 1);
  player.refused(requests::CollectEventReward{hunt.EventID});

  utc = hunt.EndTime + 20 * 86400;
  player.session.clear();
  player.logIn();
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 30)
      << "the hunt has ended, so the player must be in the story";
  EXPECT_EQ(player.findPacket(packets::EventProgressEventID), 0);
  EXPECT_EQ(state(hunt.EventID).State, EventParticipationState::Participated);
  EXPECT_EQ(player.profile().UnclaimedRewards.size(), chestsAtHome);
  const auto spoils = player.ask(requests::CollectEventReward{hunt.EventID}).Rewards;
  ASSERT_EQ(spoils.size(), 1) << "the coins of unopened chests must end with the hunt";
  EXPECT_GT(spoils[0].MonsterEvoMaterialCount, 0);
  EXPECT_EQ(spoils[0].MonsterID, hunt.MonsterId) << "the parts must be those of the guest";
  player.refused(requests::CollectEventReward{hunt.EventID});
}

// The server stores answers without their news on hunts, letters and the shop. A repeated answer gets current
// news.
TEST_F(Hunts, SendCurrentNewsWithACachedAnswer) {
  player.logIn();
  const int hunt = awaitHunt();
  player.ask(requests::JoinBossHunt{hunt});
  const auto buy = [&](const std::string& deed) {
    player.answer = player.send(player.request(requests::BuyVendorBuff{2}, deed));
    return toJson(player.findPacket(packets::EventVendorBuy).value()).text();
  };
  const std::string bought = buy("first");
  for (int i = 0; i < 5; ++i) buy(std::to_string(i));
  EXPECT_EQ(buy("first"), bought);
  EXPECT_EQ(state(hunt).BuffState.VendorBuffs.size(), 18u);

  server::Database database(folder / "server.sqlite");
  auto longest = database.query("SELECT max(length(answer)) FROM deeds");
  ASSERT_TRUE(longest.next());
  EXPECT_LT(longest.number(0), 500);
}

TEST_F(Hunts, KeepOnlyTheProfileOfTheLastOne) {
  player.logIn();
  for (int i = 0; i < 3; ++i, utc += 5 * 86400, player.logIn(), player.profile())
    player.ask(requests::JoinBossHunt{awaitHunt()});
  server::Database database(folder / "server.sqlite");
  auto profiles = database.query("SELECT count(*) FROM profiles");
  ASSERT_TRUE(profiles.next());
  EXPECT_EQ(profiles.number(0), 2) << "only the profiles of the story and of the last hunt may be left";
}

TEST_F(Hunts, SurviveTheRestoreOfABackup) {
  player.logIn();
  const std::string backup = backUp();
  const int hunt = awaitHunt();
  player.ask(requests::JoinBossHunt{hunt});
  for (int i = 0; i < 5; ++i) player.ask(requests::CompleteFloor{});
  RemotePlayerData profile = player.profile();
  profile.Progress.CurrentFloor = 6;
  profile.Wallet.SoftCurrency = 600;
  player.ask(requests::Save{.Profile = {profile}, .EventId = hunt});
  player.ask(requests::FetchEventData{});
  const int score = state(hunt).UserLeaderboardState.Score;
  EXPECT_GT(score, 0);

  restore(backup);
  player.logIn();
  profile = player.profile();
  EXPECT_EQ(profile.Progress.CurrentFloor, 6);
  EXPECT_EQ(profile.Wallet.SoftCurrency, 600);
  EXPECT_EQ(state(hunt).UserLeaderboardState.Score, score);
  player.ask(requests::CompleteFloor{});
  player.ask(requests::FetchEventData{});
  EXPECT_EQ(state(hunt).UserLeaderboardState.Score, score + 1) << "the next boss must count";
}

TEST_F(Hunts, CountMissionsForTheNextPrestigeToo) {
  player.logIn();
  const int hunt = awaitHunt();
  player.ask(requests::JoinBossHunt{hunt});
  player.logIn();
  player.finishMissions(hunt);
  player.ask(requests::ClaimMission{player.profile().MissionCollection.SetId, 0});
  player.ask(requests::SwitchToStoryMode{});
  player.logIn();
  EXPECT_EQ(player.profile().Progress.GameProgressStats.MissionsCompleted, 1);
}

TEST_F(Hunts, LimitHowFastDefeatedBossesCount) {
  player.logIn();
  while (list().BossHuntEvents.front().StartTime > utc) utc += 86400;
  const int hunt = list().BossHuntEvents.front().EventID;
  player.ask(requests::JoinBossHunt{hunt});
  for (int i = 0; i < 50; ++i) player.ask(requests::CompleteFloor{});
  EXPECT_EQ(state(hunt).UserLeaderboardState.Score, 30);
  utc += 25;
  for (int i = 0; i < 5; ++i) player.ask(requests::CompleteFloor{});
  EXPECT_EQ(state(hunt).UserLeaderboardState.Score, 32);
}

TEST_F(Hunts, GrantPassedMilestonesWhenANewRankUnlocksThem) {
  player.logIn();
  while (list().BossHuntEvents.front().StartTime > utc) utc += 86400;
  const int hunt = list().BossHuntEvents.front().EventID;
  player.ask(requests::JoinBossHunt{hunt});
  const auto beat = [&](int bosses) {
    for (int i = 0; i < bosses; ++i, utc += 10) player.ask(requests::CompleteFloor{});
    return state(hunt).PendingRewards.MilestoneRewards.size();
  };
  EXPECT_EQ(beat(80), 9) << "other milestones need a higher rank";
  requests::ClaimRewards cards;
  for (auto& reached : state(hunt).PendingRewards.MilestoneRewards)
    cards.Hashes.push_back(reached.RewardHash);
  player.ask(cards);
  RemotePlayerData profile =
      player.profile();  // the login in profile() removes claimed rewards from the hunt's list
  profile.Level.Level = 20;
  profile.Progress.CurrentFloor = 81;
  player.ask(requests::Save{.Profile = {profile}, .EventId = hunt});
  EXPECT_EQ(beat(1), 3) << "milestones with claimed cards must not be granted again";
  EXPECT_EQ(beat(1), 3) << "each milestone must be granted once";
}
