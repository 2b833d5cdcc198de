#include "online/support.h"

#include "home.h"
#include "online/server_error_popup.h"
#include "server/database.h"

namespace {
using namespace online;

// Base of tests for support: an operator with his credential, and a player whom he helps.
struct SupportTest : ServerTest {
  const std::string credential = "a long secret of the operator's";
  std::string said = credential;
  // The status while help() has no answer yet: the server delays its answer if the credential is wrong.
  static constexpr int late = 0;

  SupportTest() { writeSecretFile(folder / "operator.key", credential + "\n"); }

  HttpResponse help(std::string_view path, std::string body, const std::string& number = "1") {
    return ask({.address = connection.address + std::string(path),
                .method = "POST",
                .headers = {{std::string(support::credentialHeader), support::authorizationHeaderOf(said)},
                            {"transaction-id", number}},
                .body = std::move(body)});
  }
  HttpResponse give(const RemoteRewardData& reward, const std::string& number = "1") {
    const CSToolSendRewardPacket gifts{{{.Reward = reward, .Version = "9.0.0", .TrivaneId = 1}}};
    return help(support::giftPath, toMessagePack(gifts), number);
  }
  // Returns the ids of the player's letters with unclaimed gifts from the support staff, the newest first.
  std::vector<std::string> supportLetters() {
    player.ask(requests::RefreshInbox{});
    std::vector<std::string> letters;
    const auto inbox = player.findPacket(packets::RefreshInbox);
    for (auto& letter : inbox->UserInbox)
      if (letter.GUID.starts_with("help-")) letters.push_back(letter.GUID);
    return letters;
  }
  HttpResponse ban(bool isBanned, const char* ids = "[1]") {
    return help(support::banPath, Json(Json::Object{{"trivane_ids", ids}, {"is_banned", isBanned}}).text());
  }
};

TEST_F(SupportTest, GivesNoAnswerWithoutTheRightCredential) {
  player.logIn();
  for (const char* wrong : {"", "a long secret of the operator'", "wrong"}) {
    said = wrong;
    EXPECT_EQ(help(support::playerPath, R"({"d":1})").status, late) << wrong;
    EXPECT_EQ(ban(true).status, late) << wrong;
    EXPECT_EQ(give({.CurrencyPremium = 5}).status, late) << wrong;
  }
  EXPECT_EQ(player.profile().UnclaimedRewards.size(), 0u) << "players must be answered at once";

  // The server also refuses the right credential if it is too short, or if others can read its file.
  const auto isUsed = [&](const std::string& kept) {
    writeSecretFile(folder / "operator.key", kept);
    said = kept;
    return help(support::playerPath, R"({"d":1})").status == 200;
  };
  EXPECT_TRUE(isUsed("sixteen letters!"));
  EXPECT_FALSE(isUsed("fifteen letters"));
  EXPECT_FALSE(isUsed(""));
  said = credential;
  writeFile(folder / "operator.key", credential);
  std::filesystem::permissions(folder / "operator.key", std::filesystem::perms(0644));
  EXPECT_EQ(help(support::playerPath, R"({"d":1})").status, late);
  std::filesystem::remove(folder / "operator.key");  // without this file, no credential is accepted
  EXPECT_EQ(help(support::playerPath, R"({"d":1})").status, late);
  EXPECT_EQ(log.find("long secret"), log.npos) << log;
}

TEST_F(SupportTest, ShowsTheNewerProfileAfterABackupIsRestored) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  const std::string backup = backUp();
  profile.Progress.CurrentFloor = 30;
  player.save(profile);
  restore(backup);
  const auto answer = help(support::playerPath, R"({"d":1})");
  const auto shown = fromMessagePack<RemotePlayerData>(readPackets(answer.body).front().record);
  EXPECT_EQ(shown.Progress.CurrentFloor, 30);
}

TEST_F(SupportTest, FindsPlayersByNumberAndByName) {
  player.logIn();
  for (const char* question : {R"({"d":1})", R"({"name":"Quillfen1"})"}) {
    const auto answer = help(support::playerPath, question);
    ASSERT_EQ(answer.status, 200) << answer.body;
    const auto profile = fromMessagePack<RemotePlayerData>(readPackets(answer.body).front().record);
    EXPECT_EQ(profile.User.UserID, 1);
    EXPECT_FALSE(profile.Monsters.empty());
  }
  for (const char* wrong : {R"({"d":99})", R"({"name":"Nobody' OR 1=1"})", "{}", "no JSON"})
    EXPECT_EQ(help(support::playerPath, wrong).status, 400) << wrong;
}

TEST_F(SupportTest, BansPlayersUntilTheBanIsLifted) {
  player.logIn();
  EXPECT_EQ(ban(true, "[1,99]").body, R"({"changed_ids":["1"]})");
  EXPECT_EQ(ban(true).body, R"({"changed_ids":[]})");
  player.logIn();  // the banned player can still log into the backend platform
  EXPECT_EQ(player.refused(requests::Login{}).ErrorCode, accountBanned);
  EXPECT_TRUE(log.ends_with("/zqt/user/login 1 this account is banned\n")) << log;
  EXPECT_TRUE(player.platform("/user/alias", Json::Object{{"alias", "Me again"}}).find("error"));
  for (const char* wrong : {"[1,\"x\"]", "1", "["}) EXPECT_EQ(ban(false, wrong).status, 400) << wrong;
  EXPECT_EQ(ban(false).body, R"({"changed_ids":["1"]})");
  player.profile();
}

TEST_F(SupportTest, SendsAGiftOnce) {
  player.logIn();
  const double before = player.profile().Wallet.PremiumCurrency;
  EXPECT_EQ(give({.CurrencyPremium = 5}).status, 200);
  // Repeat the request above, as after a lost answer: the player must get only one gift.
  EXPECT_EQ(give({.CurrencyPremium = 5}).status, 200);
  EXPECT_EQ(give({}, "2").status, 400);
  EXPECT_EQ(give({.CurrencyPremium = -90, .CurrencySquadStats = 5}, "2").status, 400);
  EXPECT_EQ(give({.MonsterID = "nobody", .MonsterEvoMaterialCount = 1}, "3").status, 400);
  ASSERT_EQ(supportLetters().size(), 1u);
  const std::string letter = supportLetters().front();
  TestPlayer thief{[this](const HttpRequest& request) { return ask(request); }, connection};
  thief.logIn();
  thief.refused(requests::CollectMessageReward{letter});
  EXPECT_EQ(player.ask(requests::CollectMessageReward{letter}).Rewards.size(), 1u);
  EXPECT_TRUE(supportLetters().empty()) << "the letter must not return when its gift has been claimed";
  const std::string number = letter.substr(5);
  for (const std::string& again : {number, "0" + number, number + "x", " " + number, "+" + number})
    player.refused(requests::CollectMessageReward{"help-" + again});
  player.refused(requests::CollectMessageReward{"help-2"});
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, before + 5);

  const CSToolSendRewardPacket two{{{.Reward = {.PotionXP = 1}, .Version = "9.0.0", .TrivaneId = 1},
                                    {.Reward = {.PotionRevive = 1}, .Version = "9.0.0", .TrivaneId = 1}}};
  help(support::giftPath, toMessagePack(two), "4");
  const auto others = supportLetters();
  const auto inbox = player.findPacket(packets::RefreshInbox);
  std::pair<int, int> shown;
  for (auto& letter : inbox->UserInbox) {
    if (!letter.GUID.starts_with("help-")) continue;
    shown.first += letter.Reward->PotionXP;
    shown.second += letter.Reward->PotionRevive;
  }
  EXPECT_EQ(shown, std::pair(1, 1)) << "the letters must show all gifts of a request";
  for (auto& other : others) EXPECT_EQ(player.ask(requests::CollectMessageReward{other}).Rewards.size(), 1u);
}

TEST_F(SupportTest, ARestoredBackupKeepsNewerGiftsAndPaysNoneTwice) {
  player.logIn();
  player.profile();
  give({.CurrencyPremium = 5}, "before");
  const auto before = supportLetters();
  const std::string backup = backUp();
  player.ask(requests::CollectMessageReward{before.front()});
  ++utc;
  give({.CurrencyPremium = 6}, "since");
  const auto since = supportLetters();
  restore(backup);
  ++utc;
  give({.CurrencyPremium = 7}, "after");
  player.logIn();
  player.refused(requests::CollectMessageReward{before.front()});
  EXPECT_EQ(supportLetters().size(), 2u);
  EXPECT_EQ(player.ask(requests::CollectMessageReward{since.front()}).Rewards.front().CurrencyPremium, 6);
  EXPECT_EQ(
      player.ask(requests::CollectMessageReward{supportLetters().front()}).Rewards.front().CurrencyPremium,
      7);
}

TEST_F(SupportTest, ANewGiftDoesNotReplaceAnotherPlayersGiftAfterABackupIsRestored) {
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  for (auto* one : {&player, &other}) {
    one->logIn();
    one->profile();
  }
  const std::string backup = backUp();
  const CSToolSendRewardPacket both{
      {{.Reward = {.CurrencyPremium = 5}, .Version = "9.0.0", .TrivaneId = int(player.account)},
       {.Reward = {.CurrencyPremium = 6}, .Version = "9.0.0", .TrivaneId = int(other.account)}}};
  help(support::giftPath, toMessagePack(both), "before");
  restore(backup);
  ++utc;
  give({.CurrencyPremium = 7}, "after");
  other.logIn();
  other.profile();
  const auto inbox = other.findPacket(packets::RefreshInbox);
  EXPECT_EQ(std::ranges::count_if(
                inbox->UserInbox,
                [](auto& letter) { return letter.Reward && letter.Reward->CurrencyPremium == 6; }),
            1);
}

// Older servers put all gifts of a request into one letter.
TEST_F(SupportTest, ShowsAllGiftsOfAnOldLetter) {
  player.logIn();
  give({.CurrencyPremium = 5});
  const auto claimFirst = [this, letter = supportLetters().front()] {
    player.answer = player.send(player.request(requests::CollectMessageReward{letter}, "first"));
  };
  claimFirst();
  testServer.reset();
  const std::vector<RemoteRewardData> gifts{{.CurrencyPremium = 5}, {.PotionXP = 1}, {.PotionRevive = 1}};
  {
    server::Database database(folder / "server.sqlite");
    database.run("INSERT INTO helpings VALUES (7, 1, ?)", server::Bytes{toMessagePack(gifts)});
    database.run("INSERT INTO post VALUES (100, 1, 'help-7', 0)");
  }
  start();
  // Send the first claim again. The server changes no data for a repeated request. So its answer contains the
  // old letter, which is not yet split into one letter for each gift.
  claimFirst();
  const auto repeated = player.findPacket(packets::RefreshInbox);
  for (auto& letter : repeated->UserInbox) player.ask(requests::MarkMessageRead{letter.GUID});

  std::vector<std::string> letters;
  for (int starts = 0; starts < 2; ++starts) {
    player.logIn();
    player.profile();
    const auto inbox = player.findPacket(packets::RefreshInbox);
    letters.clear();
    RemoteRewardData shown;
    for (auto& letter : inbox->UserInbox) {
      if (!letter.GUID.starts_with("help-")) continue;
      letters.push_back(letter.GUID);
      shown.CurrencyPremium += letter.Reward->CurrencyPremium;
      shown.PotionXP += letter.Reward->PotionXP;
      shown.PotionRevive += letter.Reward->PotionRevive;
    }
    EXPECT_EQ(std::tuple(shown.CurrencyPremium, shown.PotionXP, shown.PotionRevive), std::tuple(5, 1, 1));
  }
  size_t claimed = 0;
  for (auto& letter : letters) claimed += player.ask(requests::CollectMessageReward{letter}).Rewards.size();
  EXPECT_EQ(claimed, gifts.size());
}
}  // namespace
