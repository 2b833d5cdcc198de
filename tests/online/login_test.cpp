// Tests how a device creates an account, remembers it, and logs into the servers with it.
#include <sys/resource.h>
#include <sys/wait.h>

#include "../engine/world.h"
#include "../folder.h"
#include "core/files/io_util.h"
#include "engine/content/resources.h"
#include "engine/system/preferences.h"
#include "full_record.h"
#include "online/account_store.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "platform/storage/key_value_storage.h"

namespace online {
namespace {
const std::string password = "5f2b3c60-password";

// Base of these tests: a server that knows one account.
struct Logins : testing::Test, World {
  const TestHome folder;
  ConnectionConfig connection = connectionWithNewKeys("http://127.0.0.1:8610");
  std::map<std::string, int> asked;
  bool isDown = false;
  int64_t whose = 7;            // number of the account whose profile the game server sends
  std::string told = password;  // the account's secret in the platform's answer; a test sets a wrong one
  Transport transport{[this](const HttpRequest& request, const Reply& reply) { reply(answer(request)); }};
  OnlineServiceManager* manager = nullptr;

  Logins() { begin(); }
  void begin() {
    if (manager) manager->object().destroyNow();
    manager = &OnlineServiceManager::create(scene.root(), transport, connection);
    manager->start(manager->Connect());
    pass();
  }
  void pass(int count = 10) {
    while (count-- > 0) {
      transport.update();
      frames(1);
    }
  }

  LoginResponseData serverAnswer() const {
    auto login = fullRecord<LoginResponseData>();
    login.PlayerData.User.UserID = whose;
    return login;
  }
  HttpResponse answer(const HttpRequest& request) {
    const std::string path = request.address.substr(connection.address.size());
    ++asked[path];
    if (isDown) return {.error = "down"};
    const Json service = Json::Object{{"type", "guid"}, {"id", told}, {"primary", true}};
    const Json user =
        Json::Object{{"id", 7}, {"name", ""}, {"alias", "Mo"}, {"services", Json::List{service}}};
    const auto json = [](Json::Object members) {
      return HttpResponse{.status = 200, .body = Json(std::move(members)).text()};
    };
    const auto packets = [](std::string body) {
      return HttpResponse{.status = 200,
                          .headers = {{"Content-Type", std::string(packetContentType)}},
                          .body = std::move(body)};
    };
    if (path == "/handshake") return json({{"address", connection.address}});
    if (path == "/user/login/create") return json({{"user", user}});
    if (path == "/user/login/login") {
      const bool known = request.body.find(password) != std::string::npos;
      if (!known) return json({{"error", Json::Object{{"code", 20002}}}});
      return json({{"login", Json::Object{{"user", user}, {"session_id", "session"}}}});
    }
    if (path == "/zqt/time") return packets(toMessagePack(int64_t{1'000'000}));
    if (path == "/zqt/user/login") {
      const bool known =
          std::ranges::count(request.headers, std::pair<std::string, std::string>("session-id", "session"));
      if (!known) return packets(writePacket(packets::ErrorMessage, {"who?", ErrorCode::InvalidSession}));
      return packets(writePacket(packets::LoginRequest, serverAnswer()));
    }
    return json({});
  }
};

TEST_F(Logins, LoadTheProfileAndUseTheSameAccountAgain) {
  clock.utc = 999'990.3;
  const auto first = manager->TrivaneLogin(), second = manager->TrivaneLogin();
  pass();
  EXPECT_TRUE(first.IsSuccessful() && second.IsSuccessful());
  EXPECT_EQ(asked["/user/login/create"], 1);
  EXPECT_EQ(asked["/user/login/login"], 1);
  const auto profile = manager->LogIntoServer();
  pass();
  ASSERT_TRUE(profile.IsSuccessful());
  EXPECT_EQ(toMessagePack(manager->LoginAnswer()), toMessagePack(serverAnswer()));
  EXPECT_EQ(manager->time.LocalToServerOffsetRaw(), 9);
  clock.utc += 0.5;
  EXPECT_EQ(manager->time.ComputedCurrentServerTimeRaw(), 999'999);

  begin();
  const auto again = manager->TrivaneLogin();
  pass();
  EXPECT_TRUE(again.IsSuccessful());
  EXPECT_EQ(manager->platform.users.CurrentUser()->TrivaneID, 7);
  EXPECT_EQ(asked["/user/login/create"], 1) << "the device remembers its account";
}

TEST_F(Logins, RecoverAfterAFailureAndRefuseAnotherAccountsProfile) {
  isDown = true;
  const auto early = manager->TrivaneLogin();
  pass();
  EXPECT_TRUE(early.IsComplete());
  EXPECT_FALSE(early.IsSuccessful());
  isDown = false;
  const auto profile = manager->LogIntoServer();
  pass(20);
  ASSERT_TRUE(serverErrorPopup().IsOpen()) << "nobody is logged into the platform";
  serverErrorPopup().Retry();
  pass(20);
  EXPECT_TRUE(profile.IsSuccessful());
  EXPECT_EQ(asked["/user/login/login"], 1);
  EXPECT_FALSE(serverErrorPopup().IsOpen());

  whose = 8;
  const auto foreign = manager->LogIntoServer();
  pass();
  EXPECT_TRUE(foreign.IsComplete());
  EXPECT_FALSE(foreign.IsSuccessful())
      << "another account's profile must be refused, or the next save would overwrite it";
  EXPECT_EQ(loggedErrors("the game server has answered with the profile of another account"), 1);
}

TEST_F(Logins, AskBeforeTheySendTheAccountToAnotherServer) {
  const auto logInAt = [&](const char* address) {
    connection.address = address;
    begin();
    const auto login = manager->TrivaneLogin();
    pass();
    return login;
  };
  const auto press = [](int button) { platform::visibleAlert()->Press(button); };
  EXPECT_TRUE(logInAt("http://play.example:8610").IsSuccessful());
  EXPECT_TRUE(logInAt("https://Play.example:8610/").IsSuccessful()) << "both addresses mean the same server";
  EXPECT_EQ(asked["/user/login/create"], 1);

  int accounts = 1;
  for (const char* elsewhere :
       {"http://play.example@friend.example", "https://play.example:8610\\@thief.example",
        "https://play.example:9000", "https://play.example", "http://play.example:8610"}) {
    const auto invited = logInAt(elsewhere);
    EXPECT_FALSE(invited.IsComplete()) << elsewhere;
    ASSERT_TRUE(platform::visibleAlert()) << elsewhere;
    press(0);
    pass();
    EXPECT_TRUE(invited.IsSuccessful());
    EXPECT_EQ(asked["/user/login/create"], ++accounts) << "the player must get a new account there";
    EXPECT_TRUE(logInAt(elsewhere).IsSuccessful()) << "the question must come only once";
  }
  EXPECT_TRUE(logInAt("https://friend.example").IsSuccessful()) << "a change to https needs no question";

  const auto moved = logInAt("http://new.example");
  platform::AlertView question;
  question.isQuitQuestion = true;
  question.Show("Quit?", "Really?", {"No", "Yes"});
  press(1);
  pass();
  EXPECT_FALSE(moved.IsComplete()) << "an answer to another alert must not count";
  press(1);
  pass();
  EXPECT_TRUE(moved.IsSuccessful());
  EXPECT_TRUE(logInAt("http://new.example").IsSuccessful());
  EXPECT_EQ(asked["/user/login/create"], accounts) << "the account must be used on the new server too";

  // Earlier versions saved only the host of a server, without scheme and port.
  saveServerOrigin(connection.appKey, "old.example");
  saveServerOrigin(connection.appKey + "@other.example", "other.example");
  EXPECT_TRUE(logInAt("http://old.example:8610").IsSuccessful());
  EXPECT_TRUE(logInAt("http://other.example:8610").IsSuccessful());
  EXPECT_EQ(manager->AppKey, connection.appKey + "@other.example");

  // Somebody else may know the keys of the player's own server, and imitate it at another address. So the
  // game must ask the player before it logs in there.
  const ConnectionConfig own = readOrCreateConnectionFile();
  connection.appKey = own.appKey;
  SaveTrivaneUserToDisk(own.appKey, backend::User::fromAuthService({"guid", password, "0"}));
  EXPECT_FALSE(logInAt("http://thief.example").IsComplete());
  question.Press(0);
  pass();
  EXPECT_TRUE(logInAt(own.address.c_str()).IsSuccessful());
}

TEST_F(Logins, KeepTheAccountsSecretWhateverTheAnswerSays) {
  const auto logIn = [&] {
    begin();
    const auto login = manager->TrivaneLogin();
    pass();
    return login.IsSuccessful();
  };
  EXPECT_TRUE(logIn());
  told = "somebody else's";
  EXPECT_TRUE(logIn());
  EXPECT_EQ(manager->platform.users.CurrentUser()->findAuthService("guid")->ID, password)
      << "the secret must stay the same, because the phone's saved game holds it too";
  told = password;
  EXPECT_TRUE(logIn());
  EXPECT_EQ(asked["/user/login/create"], 1);
}

// Different servers can give a player the same account number, so saved values must be kept apart by server.
TEST_F(Logins, KeepSavedValuesOfDifferentServersApart) {
  const ConnectionConfig home = connection, friends = connectionWithNewKeys("http://friend.example");
  const auto playAt = [&](const ConnectionConfig& server) {
    connection = server;
    begin();
    manager->TrivaneLogin();
    pass();
  };
  const auto kept = [] { return IOUtil::LoadFromPersistentStorage("Unsaved").value_or(""); };
  playAt(home);
  platform::storage().SetValue("badge", 1);
  IOUtil::saveEncryptedInBackground("of home", "Unsaved");
  playAt(friends);
  EXPECT_FALSE(platform::storage().Contains("badge"));
  EXPECT_EQ(kept(), "");
  IOUtil::saveEncryptedInBackground("of friends", "Unsaved");
  playAt(home);
  EXPECT_TRUE(platform::storage().Contains("badge"));
  EXPECT_EQ(kept(), "of home");
}

TEST_F(Logins, MoveValuesThatEarlierVersionsSaved) {
  ConnectionConfig servers[] = {connection, connectionWithNewKeys("http://friend.example")};
  // The game copies old data for the servers in the order of their `appKey`. "0" makes this server the first:
  // the copy for this server is interrupted below.
  servers[1].appKey = "0";
  for (const ConnectionConfig& server : servers)
    SaveTrivaneUserToDisk(server.appKey, backend::User::fromAuthService({"guid", password, "0"}, 7));
  writeFile(folder / "SaveData/Unsaved", "");
  platform::deviceStorage().SetValue("badge", 2);
  platform::deviceStorage().SetValue("param:sc", 5);
  platform::deviceStorage().SetValue("offers", std::string(20'000, 'x'));
  // The system kills this child process while it copies old data, because its files may not exceed 10,000
  // bytes.
  const pid_t interrupted = fork();
  if (interrupted == 0) {
    const rlimit half{.rlim_cur = 10'000, .rlim_max = 10'000};
    setrlimit(RLIMIT_FSIZE, &half);
    begin();
    _exit(0);
  }
  int end = 0;
  waitpid(interrupted, &end, 0);
  EXPECT_TRUE(WIFSIGNALED(end));
  for (const ConnectionConfig& server : servers) {
    connection = server;
    begin();
    manager->TrivaneLogin();
    pass();
    EXPECT_EQ(platform::storage().TryGetValue<int>("badge"), 2);
    EXPECT_TRUE(platform::storage().Contains("offers"));
    EXPECT_TRUE(std::filesystem::exists(perServerPath("Unsaved")));
  }
  EXPECT_FALSE(platform::deviceStorage().Contains("badge"));
  EXPECT_TRUE(platform::deviceStorage().Contains("param:sc"));
  EXPECT_FALSE(std::filesystem::exists(folder / "SaveData/Unsaved"));

  // Earlier versions had a file at this path. The game must start even if that file cannot be read: here it
  // is a folder.
  std::filesystem::create_directory(folder / "SaveData/Unsaved");
  platform::deviceStorage().SetValue("badge", 3);
  EXPECT_NO_THROW(begin());
  EXPECT_EQ(loggedErrors("SaveData/Unsaved: Is a directory"), 1);
}

TEST_F(Logins, UseTheNewerProgressOfAnEarlierVersion) {
  SaveTrivaneUserToDisk(connection.appKey, backend::User::fromAuthService({"guid", password, "0"}, 7));
  begin();
  manager->TrivaneLogin();
  pass();
  platform::storage().SetValue("badge", 1);
  const auto unsaved = folder / "SaveData/Unsaved";
  for (const bool isNewer : {false, true}) {
    IOUtil::saveEncryptedInBackground("of the earlier one", "Unsaved");
    waitForWrites();
    std::filesystem::rename(perServerPath("Unsaved"), unsaved);
    IOUtil::saveEncryptedInBackground("of this one", "Unsaved");
    waitForWrites();
    const auto then = std::filesystem::last_write_time(perServerPath("Unsaved"));
    std::filesystem::last_write_time(unsaved,
                                     isNewer ? then + std::chrono::hours(1) : then - std::chrono::hours(1));
    platform::deviceStorage().SetValue("badge", 2);
    begin();
    EXPECT_EQ(IOUtil::LoadFromPersistentStorage("Unsaved"), isNewer ? "of the earlier one" : "of this one");
    EXPECT_FALSE(std::filesystem::exists(unsaved));
  }
}

// The account must be encrypted: anyone who can read it can log in with it. Each of the two files can restore
// it.
TEST_F(Logins, SaveTheAccountEncryptedInTwoFiles) {
  backend::User user = backend::User::fromAuthService({"facebook", "someone", "token"}, 1'234'567'890'123);
  user.AllAuthServices.push_back({"guid", password, "0"});
  SaveTrivaneUserToDisk("here", user);
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.is_regular_file()) EXPECT_EQ(readFile(file).find(password), std::string::npos) << file.path();
  }
  const auto expectSame = [&] {
    const auto loaded = LoadTrivaneUserFromDisk("here");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->TrivaneID, user.TrivaneID);
    EXPECT_EQ(loaded->PrimaryAuthService()->Token, "token");
    EXPECT_EQ(loaded->findAuthService("guid")->ID, password);
  };
  expectSame();
  EXPECT_FALSE(LoadTrivaneUserFromDisk("elsewhere")) << "each server has its own accounts";
  platform::deviceStorage().Clear();
  expectSame();
  SaveTrivaneUserToDisk("here", user);
  preferences().removeAll();
  expectSame();
}
}  // namespace
}  // namespace online
