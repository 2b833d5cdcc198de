#include "online/support.h"

#include <fstream>

#include "home.h"
#include "online/server_error_popup.h"

namespace {
using namespace online;

// Somebody who helps players, and the player whom he helps.
struct SupportTest : ServerTest {
  const std::string credential = "a long secret of the operator's";
  std::string said = credential;

  SupportTest() { std::ofstream(folder / "operator.key") << credential << '\n'; }

  HttpResponse help(std::string_view path, std::string body, const std::string& number = "1") {
    return ask({.address = connection.address + std::string(path),
                .method = "POST",
                .headers = {{std::string(support::credentialHeader), support::credentialValue(said)},
                            {"transaction-id", number}},
                .body = std::move(body)});
  }
  HttpResponse give(const RemoteRewardData& reward, const std::string& number = "1") {
    const CSToolSendRewardPacket gifts{{{.Reward = reward, .Version = "9.0.0", .TrivaneId = 1}}};
    return help(support::giftPath, toMessagePack(gifts), number);
  }
  HttpResponse ban(bool isBanned, const char* ids = "[1]") {
    return help(support::banPath, Json(Json::Object{{"trivane_ids", ids}, {"is_banned", isBanned}}).text());
  }
};

TEST_F(SupportTest, AnswersNobodyWithoutTheRightCredential) {
  player.logIn();
  for (const char* wrong : {"", "a long secret of the operator'", "wrong"}) {
    said = wrong;
    EXPECT_EQ(help(support::playerPath, R"({"d":1})").status, 403) << wrong;
    EXPECT_EQ(ban(true).status, 403) << wrong;
    EXPECT_EQ(give({.CurrencyPremium = 5}).status, 403) << wrong;
  }
  std::filesystem::remove(folder / "operator.key");  // then there is no operator at all
  for (const std::string& any : {std::string(), credential}) {
    said = any;
    EXPECT_EQ(help(support::playerPath, R"({"d":1})").status, 403);
  }
  EXPECT_EQ(log.find("secret"), log.npos) << log;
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

TEST_F(SupportTest, BansUntilThatIsTakenBack) {
  player.logIn();
  EXPECT_EQ(ban(true, "[1,99]").body, R"({"changed_ids":["1"]})");
  EXPECT_EQ(ban(true).body, R"({"changed_ids":[]})");
  player.logIn();  // the account itself is still his
  EXPECT_EQ(player.refused(requests::Login{}).ErrorCode, accountIsClosed);
  for (const char* wrong : {"[1,\"x\"]", "1", "["}) EXPECT_EQ(ban(false, wrong).status, 400) << wrong;
  EXPECT_EQ(ban(false).body, R"({"changed_ids":["1"]})");
  player.profile();
}

TEST_F(SupportTest, SendsAGiftOnce) {
  player.logIn();
  const double before = player.profile().Wallet.PremiumCurrency;
  EXPECT_EQ(give({.CurrencyPremium = 5}).status, 200);
  EXPECT_EQ(give({.CurrencyPremium = 5}).status, 200);  // the same, on its way twice
  EXPECT_EQ(give({}, "2").status, 400);
  EXPECT_EQ(give({.CurrencyPremium = -90, .CurrencySquadStats = 5}, "2").status, 400);
  EXPECT_EQ(give({.MonsterID = "nobody", .MonsterEvoMaterialCount = 1}, "3").status, 400);
  player.ask(requests::RefreshInbox{});
  const auto letters = player.news(packets::RefreshInbox)->UserInbox;
  const auto gifts = std::ranges::count_if(letters, [](auto& letter) { return letter.GUID == "help-1"; });
  EXPECT_EQ(gifts, 1);
  EXPECT_EQ(player.ask(requests::CollectMessageReward{"help-1"}).Rewards.size(), 1u);
  player.refused(requests::CollectMessageReward{"help-1"});
  player.refused(requests::CollectMessageReward{"help-2"});
  EXPECT_EQ(player.profile().Wallet.PremiumCurrency, before + 5);
}
}  // namespace
