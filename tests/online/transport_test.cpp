// Tests of Transport (sends requests), ConnectionConfig (a server's address and keys) and AsyncOperation.
#include "online/transport.h"

#include <gtest/gtest.h>

#include "../folder.h"
#include "engine/formats/bytes.h"
#include "engine/scene/routine.h"
#include "online/async_operation.h"
#include "online/connection_config.h"

using namespace online;

TEST(Transport, DeliversEachAnswerOnceWithTheNextUpdate) {
  std::vector<Reply> replies;
  Transport transport([&](const HttpRequest& request, Reply reply) {
    if (request.body == "now") reply({.status = 200, .body = "at once"});
    if (request.body == "now") reply({.status = 500, .body = "doubled"});
    if (request.body == "later") replies.push_back(reply);
  });
  const Exchange first = transport.send({.address = "/", .method = "POST", .body = "now"});
  const Exchange second = transport.send({.address = "/", .method = "POST", .body = "later"});
  EXPECT_FALSE(first.done());
  transport.update();
  EXPECT_TRUE(first.done());
  EXPECT_EQ(first.response().body, "at once");
  EXPECT_FALSE(second.done());

  replies[0]({.status = 200, .body = "late"});
  EXPECT_FALSE(second.done());
  transport.update();
  EXPECT_EQ(second.response().body, "late");
  replies[0]({.status = 200, .body = "again"});
  transport.update();
  EXPECT_EQ(second.response().body, "late");
}

TEST(Transport, EndsRequestsWithoutAnAnswerAfterTheirTimeout) {
  Reply kept;
  double time = 5;  // the game's clock, which measures timeouts
  Transport transport([&](const HttpRequest&, Reply reply) { kept = reply; }, {}, [&] { return time; });
  {
    const Exchange lost = transport.send({.address = "/", .timeout = 40});
    EXPECT_TRUE(transport.hasNoOpenHttp());
    time += 39;
    transport.update();
    EXPECT_FALSE(lost.done());
    time += 1;
    transport.update();
    EXPECT_TRUE(lost.timedOut());
    EXPECT_EQ(lost.response().status, 0);
    EXPECT_FALSE(lost.response().error.empty());
    const Exchange givenUp = transport.send({.address = "/"});
  }
  kept({.status = 200});  // the answer to the request `givenUp` comes too late: it must be ignored
  transport.update();

  const auto answer = [](const HttpRequest&, const Reply& reply) { reply({.status = 200}); };
  for (Transport network : {Transport(), Transport(answer, "http://127.0.0.1:10")}) {
    const Exchange refused = network.send({.address = "http://127.0.0.1:9", .timeout = 5});
    EXPECT_FALSE(refused.done());
    EXPECT_FALSE(network.hasNoOpenHttp());
    while (!refused.done()) network.update();
    EXPECT_FALSE(refused.response().error.empty());
  }
}

TEST(ConnectionConfig, EachInstallationCreatesItsOwnSecrets) {
  const TestHome home;
  const ConnectionConfig made = readOrCreateConnectionFile(), again = readOrCreateConnectionFile();
  EXPECT_EQ(made.platform.secret, again.platform.secret);
  EXPECT_NE(made.platform.secret, made.post.secret);
  EXPECT_NE(made.platform.secret, connectionWithNewKeys("").platform.secret);
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(home / "connection.json").permissions(),
            perms::owner_read | perms::owner_write);

  // If connection.json is damaged or lost, a copy must replace it: without its `appKey`, the player would
  // lose his account.
  const std::string damaged = R"({"address":"http://x","appKey":"a","platform":{"secret":"AAAA"}})";
  writeFile(home / "connection.json", damaged);
  EXPECT_EQ(readOrCreateConnectionFile().appKey, made.appKey);
  EXPECT_EQ(readFile(home / "connection.json.damaged"), damaged);
  EXPECT_EQ(loggedErrors("each `secret` and `mask` must have 16 bytes"), 1);
  std::filesystem::remove(home / "connection.json");
  EXPECT_EQ(readOrCreateConnectionFile().appKey, made.appKey);

  ConnectionConfig moved = made;
  moved.address = "http://new.example";
  writeConnection(moved, home / "connection.json");
  // Make it impossible to write the copy of connection.json in the folder secrets/. The game must still use
  // the new address.
  writeFile(home / "secrets/connection.json.tmp/in the way", "");
  EXPECT_EQ(readOrCreateConnectionFile().address, moved.address);
  EXPECT_FALSE(std::filesystem::exists(home / "connection.json.damaged2"))
      << "an undamaged file must not be renamed";
  EXPECT_EQ(loggedErrors("connection.json cannot be copied to secrets/"), 1);
}

TEST(ConnectionConfig, FilesWithInvalidAppKeysAreRejected) {
  const TestHome home;
  for (const std::string& appKey : {std::string(), std::string("a host"), std::string(1000, 'x')}) {
    ConnectionConfig invitation = connectionWithNewKeys("http://play.example");
    invitation.appKey = appKey;
    writeConnection(invitation, home / "invitation.json");
    EXPECT_THROW(readConnection(home / "invitation.json"), std::runtime_error) << appKey;
  }
}

TEST(ConnectionConfig, TheAddressNamesTheEnvironmentOfTheServer) {
  using enum ServerNetwork;
  for (const auto& [address, network] : std::vector<std::pair<const char*, ServerNetwork>>{
           {"https://PROD.test.games", Test}, {"https://prod.games", Prod}, {"http://127.0.0.1", None}})
    EXPECT_EQ(serverEnvironmentInAddress(address), network) << address;
}

// The expected signature comes from: printf 'text' | openssl dgst -sha1 -hmac
// 01010101010101010101010101010101
TEST(ConnectionConfig, SignsWithTheSecretCombinedWithItsMask) {
  const SigningSecret secret{toBase64(std::string(16, '\3')), toBase64(std::string(16, '\2'))};
  EXPECT_EQ(secret.sign("text"), "c907f143eb9ccf15fbee5db1a94b12d726dfb9c1");
}

TEST(AsyncOperation, EndsOnceForAllItsCopies) {
  const AsyncOperation<int> asked, heard = asked;
  EXPECT_FALSE(asked.IsComplete());
  heard.Complete(5);
  heard.Fail();
  EXPECT_TRUE(asked.IsSuccessful());
  EXPECT_EQ(asked.Data(), 5);
  const AsyncOperation<int> failed;
  failed.Fail();
  EXPECT_TRUE(failed.IsComplete());
  EXPECT_FALSE(failed.IsSuccessful());
  static_assert(Operation<AsyncOperation<int>>);
}
