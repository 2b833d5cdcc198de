// Tests the backend platform's client: its requests, and answers that are late, wrong or missing.
#include <gtest/gtest.h>

#include "../folder.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/dates.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "online/platform/deprecated_leaderboard_service.h"
#include "online/platform/links.h"
#include "online/platform/trivane_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "platform/device/browser.h"
#include "platform/device/notifications.h"
#include "platform/storage/key_value_storage.h"

namespace {
using namespace backend;
using platform::NetworkState;

Json userJson(int64_t id, const std::string& secret = "secret") {
  return Json::Object{
      {"id", id},
      {"name", ""},
      {"alias", "Mo"},
      {"services", Json::List{Json::Object{{"type", "guid"}, {"id", secret}, {"primary", true}}}}};
}
Json refusal(int code) { return Json::Object{{"error", Json::Object{{"code", code}, {"message", "no"}}}}; }

struct BackendPlatform : testing::Test {
  const TestHome folder;
  online::ConnectionConfig connection = online::connectionWithNewKeys("http://127.0.0.1:8610");
  std::vector<std::string> paths;  // the paths of all requests so far
  std::vector<HttpRequest> requests;
  std::map<std::string, Json> answers{
      {"/handshake", Json::Object{{"address", "http://127.0.0.1:8610"}}},
      {"/time", Json::Object{{"utc", 5000}}},
      {"/user/login/create", Json::Object{{"user", userJson(7)}}},
      {"/user/login/login",
       Json::Object{{"login", Json::Object{{"user", userJson(7)}, {"session_id", "session"}}}}},
      {"/user/login/friendslist", Json::Object{{"friends", Json::List{userJson(8)}}}},
      {"/device/set", Json::Object()}};
  std::function<void(const std::string& path, HttpResponse, online::Reply)> deliver =
      [](auto&, HttpResponse response, const online::Reply& reply) { reply(std::move(response)); };
  online::Transport transport{
      [this](const HttpRequest& request, const online::Reply& reply) { answer(request, reply); }};
  Clock clock;
  std::unique_ptr<Scene> scene;
  TrivaneManager* manager = nullptr;

  BackendPlatform() {
    clock.utc = 1000.9;
    scene = std::make_unique<Scene>(clock);
    manager = &scene->root().add<TrivaneManager>();
    manager->Initialize(transport, connection, "1.2.3");
  }
  ~BackendPlatform() override {
    scene.reset();
    platform::networkState().SetNetworkState(NetworkState::Status::Online);
  }

  void answer(const HttpRequest& request, const online::Reply& reply) {
    const std::string path = request.address.substr(connection.address.size());
    paths.push_back(path);
    requests.push_back(request);
    const auto found = answers.find(path);
    deliver(path,
            {.status = 200,
             .headers = {},
             .body = found == answers.end() ? refusal(1001).text() : found->second.text(),
             .error = {}},
            reply);
  }
  Json message(const std::string& path) {
    const auto at = std::ranges::find(paths, path);
    return at == paths.end() ? Json() : *readJson(requests[at - paths.begin()].body).find("msg");
  }
  void frames(int count = 3) {
    for (int i = 0; i < count; ++i) {
      transport.update();
      scene->frame(1.0 / 30);
    }
  }
  void connect() {
    manager->Connect();
    frames();
    ASSERT_TRUE(manager->IsReady());
  }
  void login() {
    connect();
    manager->users.Login("guid", "secret");
    frames();
    ASSERT_TRUE(manager->users.IsCurrentUserAuthenticated());
  }
  int asked(const std::string& path) { return static_cast<int>(std::ranges::count(paths, path)); }
};
}  // namespace

TEST_F(BackendPlatform, AnsweredRequestsAreNotResent) {
  login();
  answers["/user/alias"] = Json::Object{{"alias", "Mo"}};
  const auto renamed = manager->users.ChangeCurrentUserAlias("Mo");
  transport.update();
  online::serverErrorPopup().Show({});
  online::serverErrorPopup().Retry();
  frames();
  EXPECT_TRUE(renamed.IsSuccessful());
  EXPECT_EQ(asked("/user/alias"), 1);
}

TEST_F(BackendPlatform, SignsTheExactTextOfTheMessage) {
  login();
  paths.clear();
  requests.clear();
  answers["/user/alias"] = Json::Object{{"alias", "Zoë"}};
  manager->SetLanguageAcceptHeader("de,en;q=0.7");
  const auto renamed = manager->users.ChangeCurrentUserAlias("Zoë");
  frames();
  EXPECT_TRUE(renamed.IsSuccessful());
  EXPECT_EQ(manager->users.CurrentUser()->Alias, "Zoë");
  ASSERT_EQ(paths, std::vector<std::string>{"/user/alias"});
  EXPECT_EQ(requests[0].headers,
            (HttpHeaders{{"content-type", "application/json"}, {"Accept-Language", "de,en;q=0.7"}}));

  const std::string& body = requests[0].body;
  const Json json = readJson(body);
  std::vector<std::string> names;
  for (auto& [name, value] : *json.find("msg")->as<Json::Object>()) names.push_back(name);
  EXPECT_EQ(names, (std::vector<std::string>{"alias", "app_version", "nonce", "session_id"}));
  const std::string text = body.substr(7, body.find(",\"key\":") - 7);
  EXPECT_EQ(text, json.find("msg")->text());
  EXPECT_EQ(json.find("msg")->find("nonce")->as<std::string>()->size(), 64u);

  // Compute the signature again with the openssl command. Its key is the secret, combined with the mask by
  // XOR.
  std::string key = fromBase64(connection.platform.secret), mask = fromBase64(connection.platform.mask);
  for (size_t i = 0; i < 16; ++i) key[i] ^= mask[i];
  writeFile(folder / "message", text);
  const std::string command = "openssl dgst -sha1 -hmac " + toHex(key) + " " + (folder / "message").string();
  std::FILE* openssl = popen(command.c_str(), "r");
  char line[500] = "";
  ASSERT_TRUE(std::fgets(line, sizeof line, openssl));
  pclose(openssl);
  EXPECT_NE(std::string(line).find("= " + *json.find("hash")->as<std::string>()), std::string::npos) << line;
  EXPECT_NE(connection.platform.sign(text + " "), *json.find("hash")->as<std::string>());

  manager->SendRequest({.URL = "/time", .VerifyMessage = false}, [](auto&) {});
  frames();
  EXPECT_FALSE(readJson(requests.back().body).find("hash"));
}

TEST_F(BackendPlatform, IsReadyFromTheHandshakeUntilTheNetworkIsLost) {
  std::vector<bool> states;
  const auto hold = manager->ReadyStateChanged.connect([&](bool ready) { states.push_back(ready); });
  const auto early = manager->users.CreateAnonymousUser();
  EXPECT_TRUE(early.IsComplete());  // the request fails at once, because the platform is not ready
  EXPECT_FALSE(early.IsSuccessful());
  EXPECT_EQ(early.Data().Status.TrivaneError, Error::ServiceUnavailable);

  answers["/handshake"] = refusal(1001);
  manager->Connect();
  manager->Connect();
  frames(200);
  EXPECT_EQ(asked("/handshake"), 1);
  answers["/handshake"] = Json::Object{{"address", connection.address}};
  // The client repeats a failed handshake after ten seconds, which end during these 200 frames.
  frames(200);
  EXPECT_EQ(asked("/handshake"), 2);
  EXPECT_TRUE(manager->IsReady());
  EXPECT_EQ(manager->time.LastServerTimeRaw(), 5000);

  platform::networkState().SetNetworkState(NetworkState::Status::Offline);
  frames(100);
  EXPECT_FALSE(manager->IsReady());
  EXPECT_EQ(asked("/handshake"), 2);
  platform::networkState().SetNetworkState(NetworkState::Status::Online);
  frames(5);
  EXPECT_EQ(states, (std::vector{true, false, true}));
}

TEST(BackendPlatformAddress, RedirectsLeadOnlyToTheSameDomain) {
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"https://game.example", "https://GAME.example/eu", true},
      {"https://game.example", "https://eu.game.example:444", true},
      {"https://game.example", "http://game.example", false},
      {"https://game.example", "http://eu.game.example", false},
      {"https://game.example", "https://evil.example", false},
      {"https://game.example", "https://evilgame.example", false},
      {"https://game.example", "https://game.example@evil.example", false},
      {"https://game.example", "https://evil.example\\@game.example", false},
      {"https://game.example", "https://evil.example/game.example", false},
      {"https://game.example", "", false},
      {"http://127.0.0.1:1", "http://127.0.0.1:2", true},
      {"http://127.0.0.1:1", "http://10.0.0.1", false},
      {"http://[::1]:8610", "http://[::1]:1", true},
      {"http://10.0.0.1", "file://10.0.0.1/x", false}};
  for (auto& [configured, offered, follow] : cases)
    EXPECT_EQ(isAllowedRedirect(configured, offered), follow) << configured << " " << offered;
}

TEST_F(BackendPlatform, ReportsEachKindOfFailure) {
  connect();
  const auto ask = [&](HttpResponse response) {
    deliver = [response](auto&, const HttpResponse&, const online::Reply& reply) { reply(response); };
    std::optional<Answer> got;
    manager->SendRequest({.URL = "/x"}, [&](const Answer& answer) { got = answer; });
    frames();
    return got ? got->Status.TrivaneError : Error::InternalError;
  };
  const std::pair<const char*, Error> bodies[] = {
      {R"({"ok":1})", Error::None},
      {R"({"error":null})", Error::None},
      {R"({"error":{"code":1201,"message":"no"}})", Error::InvalidFacebookToken},
      {R"({"error":{"code":999}})", Error::Unknown},
      {R"({"error":{"message":"no code is an error too"}})", Error::Unknown},
      {R"({"error":{"code":0}})", Error::Unknown},
      {R"({"error":"no"})", Error::Unknown},
      {"[1]", Error::Unknown},
      {"", Error::Unknown},
      {"{\"cut\":", Error::Unknown}};
  for (auto& [body, error] : bodies)
    EXPECT_EQ(ask({.status = 200, .headers = {}, .body = body, .error = {}}), error) << body;
  EXPECT_EQ(ask({.status = 500, .headers = {}, .body = "{}", .error = {}}), Error::Unknown);
  EXPECT_EQ(ask({.status = 0, .headers = {}, .body = {}, .error = "no route"}), Error::Unknown);

  manager->setRequestTimeout(1);
  deliver = [](const std::string&, const HttpResponse&, const online::Reply&) {};
  std::optional<Answer> late;
  manager->SendRequest({.URL = "/x"}, [&](const Answer& answer) { late = answer; });
  while (!late) frames(1);
  EXPECT_EQ(late->Status.TrivaneError, Error::TrivaneTimeOut);
}

TEST_F(BackendPlatform, AcceptsOnlyCompleteAccounts) {
  connect();
  const auto create = [&](Json user) {
    answers["/user/login/create"] = Json::Object{{"user", std::move(user)}};
    const auto operation = manager->users.CreateAnonymousUser();
    frames();
    return operation.IsSuccessful();
  };
  EXPECT_TRUE(create(userJson(int64_t{1} << 40)));
  EXPECT_FALSE(create({}));
  for (const char* member : {"id", "name", "alias", "services"}) {
    Json user = userJson(7);
    std::erase_if(*user.as<Json::Object>(), [&](auto& m) { return m.first == member; });
    EXPECT_FALSE(create(user)) << member;
  }

  std::vector<int64_t> logins;
  const auto hold = manager->users.LoginChanged.connect(
      [&](const User* user) { logins.push_back(user ? user->TrivaneID : -1); });
  const int traced = timesTraced("Login");
  const auto login = manager->users.Login("guid", "secret");
  frames();
  EXPECT_EQ(timesTraced("Login"), traced + 1);
  EXPECT_EQ(message("/user/login/login").find("login")->text(),
            R"({"platform":"android","type":"guid","token":"secret"})");
  EXPECT_TRUE(login.IsSuccessful());
  EXPECT_EQ(login.Data().User->SessionID, "session");
  EXPECT_EQ(manager->users.CurrentUserFriends().size(), 1u);
  EXPECT_EQ(manager->identity.TrivaneID(), 7);

  answers["/user/login/login"] = refusal(20002);
  const auto refused = manager->users.Login("guid", "wrong");
  frames();
  EXPECT_FALSE(refused.IsSuccessful());
  EXPECT_EQ(refused.Data().Status.TrivaneError, Error::LoginIncorrect);
  EXPECT_TRUE(manager->users.IsCurrentUserAuthenticated());

  answers["/user/login/friendslist"] =
      Json::Object{{"friends", Json::List{userJson(8), Json::Object(), userJson(9)}}};
  const auto friends = manager->users.UpdateCurrentFriends();
  frames();
  EXPECT_FALSE(friends.IsSuccessful());
  EXPECT_EQ(friends.Data().size(), 1u);
  EXPECT_EQ(manager->users.CurrentUserFriends()[0].TrivaneID, 8);

  manager->authentication.InvokeAuthInvalidated("facebook", "old");
  EXPECT_TRUE(manager->users.CurrentUser());
  manager->authentication.InvokeAuthInvalidated("guid", "old");
  EXPECT_EQ(logins, (std::vector<int64_t>{7, -1}));
  EXPECT_EQ(manager->identity.TrivaneID(), 0);
  manager->identity.load();  // loads the player's ID, which is still saved on the device
  EXPECT_EQ(manager->identity.TrivaneID(), 7);
  EXPECT_EQ((*manager->authentication.GetAuthService("guid"))(false).Data(), "0");
  EXPECT_EQ(manager->authentication.GetAuthService("Guid"), nullptr);
}

TEST_F(BackendPlatform, SaysHowReliableTheServerTimeIs) {
  using enum TimeService::Reliability;
  auto& time = manager->time;
  application().paused(true);
  EXPECT_EQ(time.ServerTimeReliability(), NoTime);
  answers["/time"] = Json::Object{{"utc", 1000}};
  connect();
  EXPECT_EQ(time.ServerTimeReliability(), TimeReliable);
  // The device's clock is at 1000.9. Fractions of a second are ignored, so both clocks show the same time.
  EXPECT_EQ(time.LocalToServerOffsetRaw(), 0);
  answers["/time"] = Json::Object{{"utc", 2000.4}};
  time.Synchronise();
  frames();
  EXPECT_EQ(time.LastServerTimeRaw(), 1000);  // the time is still reliable, so no request was sent
  application().paused(true);
  EXPECT_EQ(time.ServerTimeReliability(), TimeUnreliableLostFocus);
  application().paused(false);
  frames();
  EXPECT_EQ(time.LocalToServerOffsetRaw(), 999);
  EXPECT_EQ(time.ComputedCurrentServerTimeRaw(), 1999);
  answers["/time"] = Json::Object{{"utc", "noon"}};
  time.Synchronise(true);
  frames();
  EXPECT_EQ(time.ServerTimeReliability(), TimeUnreliableDisconnected);
  EXPECT_EQ(time.ComputedCurrentServerTimeRaw(), 1999);
}

TEST_F(BackendPlatform, AsksForAnUpdateOfAnOldVersion) {
  connect();
  manager->UpgradeTexts = {"Update", "There is a newer one", "Get it", "https://store.example"};
  std::vector<std::string> opened;
  platform::browser = [&](const std::string& address) { opened.push_back(address); };
  answers["/user/login/login"] = refusal(1150);
  platform::AlertView question;
  question.Show("Update", "There is a newer one", {"No", "Yes"});
  manager->users.Login("guid", "secret");
  frames();
  EXPECT_TRUE(manager->ForceUpgrade);
  platform::visibleAlert()->Press(0);
  EXPECT_TRUE(opened.empty()) << "a tap on the alert before must not count for this one";
  ASSERT_TRUE(platform::visibleAlert());
  platform::visibleAlert()->Press(0);
  EXPECT_EQ(opened, std::vector<std::string>{"https://store.example"});
  EXPECT_TRUE(platform::visibleAlert());
  platform::browser = nullptr;
}

namespace {
Json payloadOf(const std::string& url, const std::string& data) {
  return PayloadDescription{"guid", "alias", url, toHex(rawSha256(data)), 1, 2, crc32(data)}.ToDataTree();
}
Json resource(const std::string& name, Json settings = Json::Object(), Json payload = {}) {
  Json json =
      Json::Object{{"resource_name", name}, {"resource_version", "1"}, {"key_values", std::move(settings)}};
  if (!payload.isNull()) json["payload"] = std::move(payload);
  return json;
}
std::ptrdiff_t filesIn(const char* folder) {
  return std::distance(std::filesystem::directory_iterator(homeFolder() / folder), {});
}
}  // namespace

TEST_F(BackendPlatform, LoadsTheRemoteConfigurationAndItsDownloads) {
  connect();
  const std::string data = "{\"a\":1}", base = connection.address;
  std::map<std::string, std::string> bodies{
      {"/good", data}, {"/other", "something else"}, {"/slow", data + " "}};
  std::vector<std::function<void()>> slow;
  const auto usual = deliver;
  deliver = [&](const std::string& path, HttpResponse response, const online::Reply& reply) {
    if (bodies.contains(path)) response.body = bodies[path];
    if (path == "/slow")
      slow.push_back([=] { reply(response); });
    else
      reply(response);
  };
  answers["/app_config/get"] = Json::Object{
      {"resources",
       Json::List{resource("balancing_data", Json::Object{{"balancing_version", "1.0.2"}, {"number", 5}},
                           payloadOf(base + "/good", data)),
                  resource("slow", Json::Object(), payloadOf(base + "/slow", data + " ")),
                  Json::Object{{"resource_name", "no version"}}, 7}}};
  manager->remoteConfig.AppVersionForConfigs = 9;
  const auto first = manager->remoteConfig.RequestLatestConfig();
  frames();
  EXPECT_EQ(message("/app_config/get").find("resource_versions")->text(), "{}");
  // Request the configuration again while the first request is still open.
  const auto second = manager->remoteConfig.RequestLatestConfig();
  frames();
  EXPECT_FALSE(first.IsComplete() || second.IsComplete());
  EXPECT_EQ(asked("/slow"), 1);
  for (auto& reply : slow) reply();
  frames();
  EXPECT_TRUE(first.Data() && second.Data());
  const auto* balancing = manager->remoteConfig.GetResource("balancing_data");
  ASSERT_TRUE(balancing && balancing->payloadData());
  EXPECT_EQ(*balancing->payloadData(), data);
  EXPECT_EQ(balancing->GetResourceValue("balancing_version"), "1.0.2");
  EXPECT_EQ(balancing->GetResourceValue("number", "none"), "none");
  EXPECT_EQ(manager->remoteConfig.Resources().size(), 2u);
  EXPECT_TRUE(manager->remoteConfig.ConfigLoadedFromServer());

  // A download that does not match its announced checksum is dropped. The next request downloads it again.
  answers["/app_config/get"] = Json::Object{
      {"resources", Json::List{resource("other", Json::Object(), payloadOf(base + "/other", data + data))}}};
  for (int time = 1; time <= 2; ++time) {
    const auto wrong = manager->remoteConfig.RequestLatestConfig(true);
    frames(5);
    EXPECT_TRUE(wrong.IsSuccessful());
    EXPECT_FALSE(wrong.Data());
    EXPECT_EQ(asked("/other"), time);
    EXPECT_EQ(loggedErrors("does not have the hash that the platform has announced"), 1);
  }
  answers["/app_config/get"] = refusal(1001);
  const auto refused = manager->remoteConfig.RequestLatestConfig();
  frames();
  EXPECT_TRUE(refused.IsComplete() && !refused.IsSuccessful());
  EXPECT_TRUE(manager->remoteConfig.GetResource("other"));

  // After a start without a network, the last configuration and finished downloads are loaded from the
  // device.
  auto& later = scene->root().add<TrivaneManager>();
  later.Initialize(transport, connection, "1.2.3");
  EXPECT_EQ(later.remoteConfig.GetResource("other")->State,
            RemoteConfigResource::ResourceState::LoadedOffline);
  const auto files = later.remoteConfig.DownloadConfigPayloads();
  frames(5);
  EXPECT_TRUE(files.IsSuccessful() && !files.Data());
  EXPECT_EQ(loggedErrors("does not have the hash that the platform has announced"), 1);
  EXPECT_FALSE(later.remoteConfig.ConfigLoadedFromServer());
  Payload known(transport, *readPayload(payloadOf(base + "/good", data)));
  EXPECT_TRUE(known.done());
  EXPECT_EQ(asked("/good"), 1);

  // A download is deleted when no resource refers to it any more.
  answers["/app_config/get"] = Json::Object{
      {"resources", Json::List{resource("good", Json::Object(), payloadOf(base + "/good", data))}}};
  EXPECT_EQ(filesIn("payloads"), 2);
  manager->remoteConfig.RequestLatestConfig();
  frames(5);
  EXPECT_EQ(filesIn("payloads"), 1);
}

TEST_F(BackendPlatform, SkipsDamagedMessagesOfTheInbox) {
  login();
  answers["/inbox/v1.2/get"] = readJson(R"({
    "app": [{"guid":"sale","type":10,"expires":99,"data":{"sale":"{}"}}, {"guid":"no type"}, 5],
    "user": [{"guid":"hello","type":1,"id":4,"localisation":[{"en":"Hi"}]}, {"guid":"bad","type":1,"localisation":"text"}],
    "alliance": "none"})");
  const auto refreshed = manager->messaging.RefreshMessages("android");
  frames();
  EXPECT_TRUE(refreshed.IsSuccessful());
  auto messages = manager->messaging.AllMessages();
  ASSERT_EQ(messages.size(), 2u);
  EXPECT_EQ(messages[0].Type, MessageTypes::MessageTypeSale);
  EXPECT_EQ(messages[0].Data.text(), R"({"sale":"{}"})");
  EXPECT_EQ(messages[1].RecipientID, 7);

  answers["/inbox/v1.1/set_read/user"] = Json::Object();
  const size_t before = paths.size();
  EXPECT_TRUE(manager->messaging.MarkMessageRead(messages[0]).IsSuccessful());
  EXPECT_EQ(paths.size(), before);
  const auto marked = manager->messaging.MarkMessageRead(messages[1]);
  manager->messaging.SendUserMessage(9, Json::Object(), 1, 60, {"title", "", ""});
  frames();
  EXPECT_TRUE(marked.IsSuccessful());
  EXPECT_EQ(message("/inbox/v1.1/set_read/user").find("id")->text(), "4");
  EXPECT_FALSE(message("/inbox/v1.1/send_message/user").find("push_notification"));
  EXPECT_EQ(message("/inbox/v1.1/send_message/user").find("expiry_mins")->text(), "60");
}

TEST_F(BackendPlatform, ReadsInboxesOfOlderServiceVersions) {
  login();
  MessagingService older(*manager, MessagingService::Version::V1_1),
      oldest(*manager, MessagingService::Version::V1_0);
  answers["/inbox/v1.1/get"] = readJson(R"({"user": [{"guid":"hello","type":1,"id":4}]})");
  answers["/inbox/get"] = readJson(
      R"({"messages": [{"guid":"all","type":1,"msg_id":0}, {"guid":"me","type":1,"msg_id":5,"read":true}, {"type":1}]})");
  answers["/inbox/set_message_read"] = answers["/inbox/user_send_user_message"] = Json::Object();
  older.RefreshMessages();
  oldest.RefreshMessages();
  frames();
  using enum Message::MessageRecipientType;
  ASSERT_EQ(older.messagesTo(User).size(), 1u);
  ASSERT_EQ(oldest.AllMessages().size(), 2u);
  EXPECT_EQ(oldest.messagesTo(App).at(0)->GUID, "all");
  EXPECT_TRUE(oldest.messagesTo(User).at(0)->IsRead);
  oldest.MarkMessageRead(*oldest.messagesTo(User)[0]);
  oldest.SendUserMessage(9, Json::Object(), 1, 3);
  frames();
  EXPECT_EQ(message("/inbox/set_message_read").find("id")->text(), "5");
  EXPECT_EQ(message("/inbox/user_send_user_message").find("expiry_days")->text(), "3");
}

TEST_F(BackendPlatform, ReadsLeaderboardsOfOlderVersions) {
  login();
  using Older = Deprecated::V1::LeaderboardService;
  Older older(*manager);
  const auto read = [&](const char* meta) {
    answers["/leaderboards/get"] = readJson(
        R"({"leaderboard": [{"user_id":1,"score":9,"alias":"Mo"}, {"user_id":2,"score":8,"alias":"Jo","rank":2}],
            "meta": )" +
        std::string(meta) + "}");
    const auto scores = older.RequestLeaderboard(Older::ScoreRequestType::All, "floors", 10);
    frames();
    return scores.Data();
  };
  const auto whole = read(R"({"reset_time": "2026-01-02T03:04:05Z", "reset_seconds": 0.5})");
  ASSERT_EQ(whole.Scores.size(), 1u) << "a row without a rank must be skipped";
  EXPECT_EQ(whole.Scores[0].Alias, "Jo");
  EXPECT_EQ(whole.ResetTime, readDate("2026-01-02T03:04:05Z"));
  EXPECT_TRUE(whole.IsExpired);
  for (const char* half : {R"({"reset_seconds": 0})", R"({"reset_time": "soon", "reset_seconds": 0})",
                           R"({"reset_time": "2026-01-02T03:04:05Z"})"}) {
    const auto result = read(half);
    EXPECT_EQ(result.ResetTime, std::numeric_limits<double>::max()) << half;
    EXPECT_FALSE(result.IsExpired) << half;
  }
}

TEST_F(BackendPlatform, GetsTheAccountsCloudCredentials) {
  EXPECT_TRUE(manager->aws.LoginToCognito().IsComplete())
      << "without a login, the operation must end at once";
  login();
  answers["/aws/login"] =
      readJson(R"({"aws_creds":{"IdentityId":"me","Token":"secret"},"aws_role_arn":"player"})");
  const auto credentials = manager->aws.LoginToCognito();
  answers["/aws/login"] = readJson(R"({"aws_creds":{"IdentityId":"me"},"aws_role_arn":"player"})");
  const auto incomplete = manager->aws.LoginToCognito();
  frames();
  EXPECT_EQ(credentials.Data().Token + credentials.Data().RoleARN, "secretplayer");
  EXPECT_TRUE(incomplete.IsComplete() && !incomplete.IsSuccessful());
}

TEST_F(BackendPlatform, RegistersTheDeviceAtEachLoginAndEachPushTokenOnce) {
  login();
  EXPECT_EQ(asked("/device/set"), 1);
  EXPECT_EQ(asked("/device/register/apn"), 0);
  answers["/device/register/apn"] = Json::Object();
  platform::pushNotifications().onDeviceRegistered("token");
  platform::pushNotifications().onDeviceRegistered("token");
  frames();
  EXPECT_EQ(asked("/device/register/apn"), 1);
  manager->users.Login("guid", "secret");
  frames();
  EXPECT_EQ(asked("/device/set"), 2);
  EXPECT_EQ(asked("/device/register/apn"), 1);
  platform::pushNotifications().PushToken.clear();

  answers["/reward/award"] = readJson(R"({"guid":"g","items":[{"type":3,"amount":5},7],"lb_min_rank":1})");
  const auto claimed = manager->rewards.ClaimReward("g");
  frames();
  ASSERT_EQ(claimed.Data().Items.size(), 1u);
  EXPECT_EQ(claimed.Data().Items[0].Quantity, 5);
  EXPECT_EQ(claimed.Data().MinRank, 1);
  EXPECT_FALSE(claimed.Data().MaxRank);
  EXPECT_EQ(claimed.Data().ToDataTree().text(),
            R"({"lb_min_rank":1,"items":[{"type":3,"amount":5,"data":""}]})");
}

TEST_F(BackendPlatform, SupportLinksHoldTheAccountButNoSecrets) {
  const User user = User::fromAuthService({"guid", "secret", "token & more"}, 7);
  const std::string link = CustomerSupport(&user, 0, 12.5);
  EXPECT_NE(link.find("&appname=ironpace&"), std::string::npos) << link;
  EXPECT_NE(link.find("&currentid=7&"), std::string::npos);
  EXPECT_NE(link.find("&uptime=12&"), std::string::npos);
  EXPECT_NE(link.find("&type=guid&hashedid="), std::string::npos);
  EXPECT_EQ(link.find("token"), std::string::npos);
  EXPECT_EQ(link.find_first_of(" +"), std::string::npos);
  EXPECT_TRUE(CustomerSupport(nullptr, 0, 0).ends_with("&type=&hashedid="));
  EXPECT_TRUE(MoreGames().ends_with("/services/xpromo/moregames/play?games=ironpace"));
  EXPECT_TRUE(RateGame().ends_with("/services/links/play/ironpace"));
}

// The network loses, delays, doubles and damages answers, but each request must end exactly once.
TEST_F(BackendPlatform, CompletesAllRequestsOverABadNetwork) {
  login();
  manager->setRequestTimeout(1);
  std::mt19937 random(3);
  std::vector<std::function<void()>> late;
  std::set<std::string> applied;
  deliver = [&](const std::string& path, HttpResponse response, const online::Reply& reply) {
    if (path == "/user/alias") {
      const std::string alias = *readJson(requests.back().body).find("msg")->find("alias")->as<std::string>();
      applied.insert(alias);
      response.body = Json(Json::Object{{"alias", alias}}).text();
    }
    switch (random() % 6) {
      case 0: return;
      case 1: return void(late.push_back([=] { reply(response); }));
      case 2: reply(response); return reply(response);
      case 3:
        for (int i = 0; i < 3 && !response.body.empty(); ++i)
          response.body[random() % response.body.size()] = static_cast<char>(random());
        return reply(response);
      case 4: response.body.resize(random() % (response.body.size() + 1)); return reply(response);
      default: reply(response);
    }
  };
  std::vector<UserOperation> operations;
  for (int i = 0; i < 1000; ++i) {
    operations.push_back(manager->users.ChangeCurrentUserAlias("name " + std::to_string(i)));
    if (i % 10 == 0) frames(1);
    if (i % 7 == 0 && !late.empty()) late[random() % late.size()]();
  }
  while (!std::ranges::all_of(operations, &UserOperation::IsComplete)) frames(1);
  int successes = 0;
  for (int i = 0; i < 1000; ++i) {
    if (!operations[i].IsSuccessful()) continue;
    ++successes;
    EXPECT_TRUE(applied.contains("name " + std::to_string(i)));
  }
  EXPECT_GT(successes, 300);
  EXPECT_TRUE(transport.hasNoOpenHttp());
}
