// Tests how the server handles rewards and frenzies, in the story and in hunts.
#include <set>

#include "data/enums/reward_source_type.h"
#include "engine/system/files.h"
#include "home.h"
#include "server/database.h"

using namespace online;

namespace {
using data::RewardSourceType;

struct Runs : ServerTest {
  Runs() {
    player.logIn();
    RemotePlayerData rich = player.profile();
    rich.Items.FrenzyPotions = 9;
    rich.User.CompletedTutorials = {"Unlock Everything"};
    player.save(rich);
  }

  int joinHunt() {
    for (;; utc += 86400) {
      player.ask(requests::FetchEventData{});
      const auto events = player.findPacket(packets::Events).value();
      for (auto& event : events.BossHuntEvents) {
        if (event.StartTime > utc || utc >= event.EndTime) continue;
        player.ask(requests::JoinBossHunt{event.EventID});
        return event.EventID;
      }
    }
  }
  // Saves a profile in which the player is in this district of the story, or of the hunt with the id `hunt`.
  void save(int district, std::optional<int> hunt = {}) {
    RemotePlayerData profile = player.profile();
    profile.Progress.CurrentFloor = district;
    player.ask(requests::Save{.Profile = {profile}, .EventId = hunt});
  }
  void endFrenzy(int district) {
    player.ask(requests::FinishBerserk{.NewFloor = district,
                                       .Revives = 0,
                                       .Perks = {},
                                       .Upgrades = {},
                                       .Wallet = {player.profile().Wallet}});
  }
  std::vector<int> chests() {
    std::vector<int> districts;
    const auto waiting = player.profile().UnclaimedRewards;
    for (auto& reward : waiting)
      if (reward.Source == RewardSourceType::Boss) districts.push_back(reward.WonInDistrict);
    return districts;
  }
  int score(int hunt) {
    player.ask(requests::FetchEventData{});
    const auto states = player.findPacket(packets::EventUserState).value();
    return std::ranges::find(states, hunt, &EventUserStateData::EventID)->UserLeaderboardState.Score;
  }
  double coins() { return player.profile().Wallet.SoftCurrency; }
};
}  // namespace

TEST_F(Runs, GrantEachBossChestOnce) {
  constexpr int end = 20;
  for (int district = 1; district < end; ++district) player.ask(requests::CompleteFloor{});
  const auto told = chests();
  ASSERT_GT(told.size(), 2u);
  save(end);
  player.ask(requests::StartBerserk{});
  player.ask(requests::FinishBerserk{.NewFloor = end, .Perks = {}, .Upgrades = {}, .Wallet = {}});
  EXPECT_EQ(chests(), told) << "no chest may be granted twice";

  for (const bool isHunt : {false, true}) {
    player.ask(requests::Prestige{});
    const std::optional<int> hunt = isHunt ? std::optional(joinHunt()) : std::nullopt;
    const size_t before = chests().size();
    player.ask(requests::StartBerserk{});
    RemotePlayerData raging;
    // The game is killed during a frenzy. The player must get rewards for all bosses that he beat before the
    // last save.
    for (const int district : {4, 9, 10, end}) {
      raging = player.profile();
      raging.Progress.CurrentFloor = district;
      player.ask(requests::Save{.Profile = {raging}, .EventId = hunt});
    }
    const auto left = chests();
    if (!isHunt) EXPECT_EQ(left.size() - before, told.size());
    if (isHunt) EXPECT_EQ(score(*hunt), end - 1);
    EXPECT_EQ(chests(), left) << "each login must report the same chests";
  }
}

TEST_F(Runs, EndAFrenzyOnlyInTheRunWhereItBegan) {
  save(60);
  const auto before = toJson(player.profile());
  const requests::FinishBerserk forged{.NewFloor = 300, .Perks = {}, .Upgrades = {}, .Wallet = {}};
  player.refused(forged);
  EXPECT_EQ(toJson(player.profile()), before);

  const int hunt = joinHunt();
  EXPECT_TRUE(player.ask(requests::StartBerserk{}).Successful);
  // Save a profile without frenzy potions, as if the game had been killed after the last one was used.
  auto cutOff = player.profile();
  cutOff.Items.FrenzyPotions = 0;
  player.ask(requests::Save{.Profile = {cutOff}, .EventId = hunt});
  EXPECT_TRUE(player.ask(requests::StartBerserk{}).Successful)
      << "the frenzy must go on without another potion";
  player.ask(requests::SwitchToStoryMode{});
  player.refused(forged);
  auto atHome = player.profile();
  atHome.Items.FrenzyPotions = 0;
  player.ask(requests::Save{.Profile = {atHome}, .EventId = {}});
  EXPECT_FALSE(player.ask(requests::StartBerserk{}).Successful)
      << "the frenzy of the hunt must not go on in the story";
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 60);
}

TEST_F(Runs, TheFrenzyOfAHuntIsAddedToThatOfTheStoryWhenTheHuntEnds) {
  // Starts a frenzy, and saves a profile in which this frenzy has `seconds` left.
  const auto leave = [this](int seconds, std::optional<int> hunt) {
    player.ask(requests::StartBerserk{});
    RemotePlayerData raging = player.profile();
    raging.Progress.GameProgressStats.JsonDump = Json(Json::Object{{"RageLeft", seconds}}).text();
    player.ask(requests::Save{.Profile = {raging}, .EventId = hunt});
  };
  const auto begin = [this] {
    player.session.clear();
    player.logIn();
    const auto text = player.profile().Progress.GameProgressStats.JsonDump;
    return readJson(text).find("RageLeft")->number().value();
  };
  leave(40, {});
  leave(30, joinHunt());
  EXPECT_EQ(begin(), 30);
  player.ask(requests::SwitchToStoryMode{});
  EXPECT_EQ(begin(), 40) << "the frenzy of the hunt must not change that of the story";

  utc += 20 * 86400;
  EXPECT_EQ(begin(), 70) << "at the end of the hunt, its frenzy must be added to the story";
  EXPECT_EQ(begin(), 70);
  leave(20, joinHunt());
  utc += 5 * 86400;
  player.ask(requests::SwitchToStoryMode{});
  EXPECT_EQ(begin(), 90) << "the frenzy must also be added if the player leaves after the end";
  RemotePlayerData profile = player.profile();
  profile.Items.FrenzyPotions = 0;
  player.save(profile);
  EXPECT_TRUE(player.ask(requests::StartBerserk{}).Successful);
  endFrenzy(5);
  EXPECT_FALSE(player.ask(requests::StartBerserk{}).Successful);
}

TEST_F(Runs, KeepTheFrenzyOfAHuntThatEndsDuringTheStory) {
  const int first = joinHunt();
  player.ask(requests::StartBerserk{});
  RemotePlayerData raging = player.profile();
  raging.Progress.GameProgressStats.JsonDump = R"({"RageLeft":30})";
  player.ask(requests::Save{.Profile = {raging}, .EventId = first});
  player.ask(requests::SwitchToStoryMode{});
  utc += 5 * 86400;
  // profile() logs in again in the same session. The server then does not yet add the hunt's frenzy to the
  // story.
  player.profile();
  EXPECT_NE(joinHunt(), first);
  player.ask(requests::SwitchToStoryMode{});
  player.session.clear();
  player.logIn();
  EXPECT_EQ(player.profile().Progress.GameProgressStats.JsonDump, R"({"RageLeft":30.0})");
}

// The server must work with a database of an earlier version, which stores only one frenzy per account.
TEST_F(Runs, ContinueAFrenzyOfAnEarlierServerVersion) {
  auto profile = player.profile();
  profile.Items.FrenzyPotions = 0;
  player.save(profile);
  testServer.reset();
  const std::string row = "INSERT OR REPLACE INTO rages VALUES (" + std::to_string(player.account) + ", 0);";
  server::Database(folder / "server.sqlite")
      .runScript(("DROP TABLE rages; CREATE TABLE rages (account INTEGER PRIMARY KEY REFERENCES accounts, "
                  "event INTEGER NOT NULL);" +
                  row)
                     .c_str());
  for (const char* who : {"that one", "this one"}) {
    start();
    EXPECT_TRUE(player.ask(requests::StartBerserk{}).Successful) << who;
    endFrenzy(5);
    EXPECT_FALSE(player.ask(requests::StartBerserk{}).Successful) << who;
    testServer.reset();
    server::Database(folder / "server.sqlite").runScript(row.c_str());
  }
}

TEST_F(Runs, KeepTheChestsOfAHuntThroughAPrestigeInTheStory) {
  const int hunt = joinHunt();
  for (int i = 0; i < 3; ++i) player.ask(requests::CompleteFloor{});
  const auto pending = toJson(player.profile().UnclaimedRewards);
  player.ask(requests::SwitchToStoryMode{});
  player.ask(requests::Prestige{});
  player.ask(requests::SwitchToBossHunt{hunt});
  EXPECT_EQ(toJson(player.profile().UnclaimedRewards), pending);
}

TEST_F(Runs, CoinsOfMissionsAndPresentsInAHuntGoToTheStory) {
  save(40);
  const double before = coins();
  player.finishMissions(joinHunt());
  player.ask(requests::ClaimOneOffReward{5});  // road_coins
  const auto given = player.ask(requests::ClaimMission{player.profile().MissionCollection.SetId, 0}).Rewards;
  EXPECT_EQ(coins(), 0);
  player.ask(requests::SwitchToStoryMode{});
  EXPECT_GT(coins(), before) << toJson(given).text();
}

// The server also writes profiles to files, in case the database is lost. These copies must contain no
// refused reward.
TEST_F(Runs, LeaveNoRefusedRewardInCopiesOfProfiles) {
  player.finishMissions(joinHunt());
  const requests::ClaimMission claim{player.profile().MissionCollection.SetId, 0};
  TestPlayer otherDevice = player;
  otherDevice.session.clear();
  otherDevice.logIn();
  otherDevice.profile();  // logs this device in, so that the server refuses the first one from now on
  EXPECT_EQ(player.refused(claim).ErrorCode, ErrorCode::SaveDataForIncorrectMode);
  testServer.reset();
  const auto copy = readFile(folder / "profiles" / toHex(rawSha256(player.secret)));
  EXPECT_EQ(fromMessagePack<RemotePlayerData>(copy).Progress.GameProgressStats.MissionsCompleted, 0);
}

// The server must add the same coin bonus as the game: after a crash, the game can continue with the server's
// amount.
TEST_F(Runs, PayTheCoinBonusOfTheMonster) {
  const auto paid = [this](const char* statistics) {
    TestPlayer newcomer([this](const HttpRequest& request) { return ask(request); }, connection);
    newcomer.logIn();
    RemotePlayerData profile = newcomer.profile();
    profile.User.LifetimeStats.JsonDump = statistics;
    newcomer.save(profile);
    newcomer.ask(requests::ClaimOneOffReward{5});  // road_coins
    return newcomer.profile().Wallet.SoftCurrency - profile.Wallet.SoftCurrency;
  };
  const double plain = paid("{}");
  EXPECT_GT(plain, 0);
  EXPECT_EQ(paid(R"({"CoinBonus": 1.5})"), 1.5 * plain);
  EXPECT_EQ(paid(R"({"CoinBonus": 4, "CoinBonusInCity": 1.5})"), 1.5 * plain)
      << "the bonus of a hunt must not count in the story";
  EXPECT_EQ(paid(R"({"CoinBonus": "much"})"), plain);
  EXPECT_EQ(paid("?"), plain) << "damaged statistics must not stop the payment";
}

TEST_F(Runs, PurchasesAreListedEvenIfManyChestsAreUnclaimed) {
  save(500);
  save(900);
  ASSERT_EQ(chests().size(), 150u);
  player.ask(requests::BuyOffer{"gems"});
  const auto waiting = player.profile().UnclaimedRewards;
  const auto isBought = [](auto& reward) { return reward.RewardType == "MysterySpecialOffer"; };
  ASSERT_EQ(std::ranges::count_if(waiting, isBought), 1);
  EXPECT_EQ(std::ranges::find_if(waiting, isBought)->PremiumPackId, "PremiumPack5");

  requests::ClaimRewards all;
  for (auto& reward : waiting)
    if (reward.Source == RewardSourceType::Boss) all.Hashes.push_back(reward.Hash);
  player.ask(all);
  const auto others = player.findPacket(packets::PendingRewards)->Rewards;
  EXPECT_GT(std::ranges::count(others, RewardSourceType::Boss, &RemoteRewardData::Source), 0);
}

// After a hunt, the player must get the materials from all unopened chests, although the server lists only
// 150.
TEST_F(Runs, OfAHuntPayThePartsOfAllChests) {
  const int hunt = joinHunt();
  for (int i = 0; i < 200; ++i, utc += 10) player.ask(requests::CompleteFloor{});
  const auto all = score(hunt);
  EXPECT_EQ(all, 200);
  utc += 20 * 86400;
  player.logIn();
  player.profile();
  EXPECT_GT(player.ask(requests::CollectEventReward{hunt}).Rewards.size(), 3u);
}

TEST_F(Runs, AHuntGivesEachPlayerARankAndItsPrize) {
  constexpr int hunters = 299;
  const int hunt = joinHunt();
  player.ask(requests::CompleteFloor{});
  player.ask(requests::SwitchToStoryMode{});
  std::vector<TestPlayer> others;
  for (int i = 0; i < hunters; ++i) {
    others.emplace_back([this](const HttpRequest& request) { return ask(request); }, connection);
    others.back().logIn();
    others.back().profile();
    others.back().ask(requests::JoinBossHunt{hunt});
    for (int bosses = i % 7 + 2; bosses > 0; --bosses) others.back().ask(requests::CompleteFloor{});
  }
  const auto own = [&](TestPlayer& who) {
    who.ask(requests::FetchEventData{});
    const auto boards = who.findPacket(packets::EventLeaderboardState).value();
    const auto entries = std::ranges::find(boards, hunt, &EventLeaderboardData::EventID)->Entries;
    const auto row =
        std::ranges::find(entries, static_cast<int>(who.account), &EventLeaderboardEntryData::TrivaneId);
    return row == entries.end() ? 0 : row->Rank;
  };
  EXPECT_EQ(own(player), hunters + 1);
  std::set<int> ranks;
  for (auto& other : others) ranks.insert(own(other));
  EXPECT_EQ(std::ssize(ranks), hunters);
  EXPECT_EQ(*ranks.begin(), 1);
  EXPECT_EQ(*ranks.rbegin(), hunters);

  utc += 20 * 86400;
  others.push_back(player);
  for (auto& other : others) {
    other.logIn();
    other.profile();
    const int rank = own(other);
    const auto states = other.findPacket(packets::EventUserState).value();
    const auto state = std::ranges::find(states, hunt, &EventUserStateData::EventID);
    const auto& tiers = state->RawRewards.RewardTiers;
    const auto tier =
        std::ranges::find_if(tiers, [rank](auto& t) { return t.MinRank <= rank && rank <= t.MaxRank; });
    ASSERT_NE(tier, tiers.end()) << rank;
    const auto prize = other.ask(requests::CollectEventReward{hunt}).Rewards;
    EXPECT_EQ(std::ranges::count(prize, tier->RewardId, &RemoteRewardData::RewardID), 1) << rank;
    other.refused(requests::CollectEventReward{hunt});
  }
}

TEST_F(Runs, AHuntCountsBossesAfterTheClockWasWrong) {
  const int hunt = joinHunt();
  utc += 86400;
  player.ask(requests::CompleteFloor{});
  utc -= 86400;
  for (int i = 0; i < 3; ++i) player.ask(requests::CompleteFloor{});
  EXPECT_EQ(score(hunt), 4);
}
