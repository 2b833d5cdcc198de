// Tests the game's own client and the server together, also over a bad network.
#include "../engine/world.h"
#include "../online/full_record.h"
#include "data/tables/archive.h"
#include "home.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "server/sent_files.h"

using namespace online;

namespace {
struct GameAndServer : ServerTest, World {
  std::function<void(const HttpRequest&, const Reply&)> sendToServer =
      [this](const HttpRequest& request, const Reply& reply) { testServer->answer(request, reply); };
  Transport transport{
      [this](const HttpRequest& request, const Reply& reply) { sendToServer(request, reply); }};
  OnlineServiceManager* game = nullptr;

  GameAndServer() { startGame(); }

  void startGame() {
    if (game) game->object().destroyNow();
    game = &OnlineServiceManager::create(scene.root(), transport, connection);
    game->start(game->Connect());
    EXPECT_TRUE(finish([&] { return game->TrivaneLogin(); }));
    EXPECT_TRUE(finish([&] { return game->LogIntoServer(); }));
  }
  void pass() {
    transport.update();
    frames(1, 0.5);
    if (serverErrorPopup().IsOpen()) serverErrorPopup().Retry();  // the player taps "Try again" each time
  }
  template <class Ask>
  bool finish(Ask ask) {
    for (int i = 0; i < 5 && !game->platform.IsReady(); ++i) pass();
    const auto operation = ask();
    for (int i = 0; i < 1000 && !operation.IsComplete(); ++i) pass();
    return operation.IsSuccessful();
  }
};
}  // namespace

TEST_F(GameAndServer, ASavedProfileIsTheSameAfterARestart) {
  RemotePlayerData profile = fullRecord<RemotePlayerData>();
  profile.Progress.CurrentFloor = 1;  // in the first district, the server adds no boss chests to the profile
  profile.User.LifetimeStats.JsonDump = R"({"Save":"mine","text":18})";
  profile.Progress.MonsterSquadData.SquadIDs.front() = profile.Monsters.front().ID = "dino";
  // Choose times only 500 s after the server's date: the server would shorten long waits, and so change the
  // profile.
  profile.User.NextGachaTimeStamp = profile.MissionCollection.RefreshTimeStamp = 1'800'000'500;
  online::UserIVIStateData& videos = profile.User.UserIVIState;
  videos.StoreNextRefreshTimeStamp = videos.BundleNextRefreshTimeStamp = videos.CounterRefreshTimeStamp =
      profile.User.UserFOMOState.NextRefreshTimeStamp = 1'800'000'500;
  EXPECT_TRUE(finish([&] { return game->server.Send(requests::Save{.Profile = {profile}, .EventId = {}}); }));
  start();
  startGame();
  RemotePlayerData found = game->LoginAnswer().PlayerData;
  EXPECT_EQ(found.User.UserID, 1);
  EXPECT_TRUE(found.UnclaimedRewards.empty());
  Json statistics = readJson(found.User.LifetimeStats.JsonDump);
  EXPECT_NE(statistics["Save"].text(), R"("mine")") << "each start must give the profile a new save ID";
  statistics["Save"] = std::string("mine");
  found.User.LifetimeStats.JsonDump = statistics.text();
  for (auto* mine : {&profile, &found}) {  // in both profiles, clears fields that only the server sets
    mine->User.UserID = 0;
    mine->User.IsBanned = false;
    mine->User.LifetimeStats.MissionsCompleted = mine->User.LifetimeStats.TotalMissionSetsCompleted = 0;
    mine->UnclaimedRewards.clear();
  }
  EXPECT_EQ(toJson(found).text(), toJson(profile).text());
}

TEST_F(GameAndServer, HomeFolderHoldsNoReadableSecrets) {
  EXPECT_TRUE(finish([&] { return game->server.Send(requests::GetTime{}); }));
  const backend::User& user = *game->platform.users.CurrentUser();
  const std::string secret = user.findAuthService("guid")->ID;
  ASSERT_FALSE(user.SessionID.empty() || secret.empty());
  int files = 0;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    ++files;
    const std::string bytes = readFile(entry.path());
    EXPECT_EQ(bytes.find(user.SessionID), bytes.npos) << entry.path();
    EXPECT_EQ(bytes.find(secret), bytes.npos) << entry.path();
  }
  EXPECT_GT(files, 2);
}

TEST_F(GameAndServer, TheServerSendsTheNewestValidDownload) {
  const auto fetch = [&] {
    return finish([&] { return game->platform.remoteConfig.RequestLatestConfig(); });
  };
  EXPECT_TRUE(fetch());
  const auto* balancing = game->platform.remoteConfig.GetResource("balancing_data");
  ASSERT_TRUE(balancing);
  EXPECT_FALSE(balancing->payloadData());

  const std::string none = data::writeArchiveAsJson({{"Data/DatabaseObjects/SaleDatabase", "# none"}});
  writeFile(folder / "downloads/balancing_data-1.0.9.json", "{}");
  writeFile(folder / "downloads/balancing_data-1.0.10.json", none);
  writeFile(folder / "downloads/balancing_data-1.0.11.json", R"({"a":"b"})");
  writeFile(folder / "downloads/balancing_data-1.0.12.json", "");  // empty, as after an interrupted copy
  writeFile(folder / "downloads/balancing_data-2.json", "{}");
  std::filesystem::create_symlink("gone", folder / "downloads/balancing_data-3.0.0.json");
  // This link leads to a file that cannot be read. The server must skip it.
  std::filesystem::create_symlink("/proc/self/mem", folder / "downloads/balancing_data-4.0.0.json");
  writeFile(folder / "downloads/balancing_data-5.0.0.json", "");
  std::filesystem::resize_file(folder / "downloads/balancing_data-5.0.0.json", 1ull << 40);
  EXPECT_TRUE(fetch());
  balancing = game->platform.remoteConfig.GetResource("balancing_data");
  ASSERT_TRUE(balancing && balancing->payloadData());
  EXPECT_EQ(*balancing->payloadData(), none) << "the newest valid file must be sent";
  EXPECT_EQ(balancing->GetResourceValue("balancing_version"), "1.0.10");
  EXPECT_EQ(loggedErrors("json is not used"), 5);
  for (const char* path : {"/downloads/server.sqlite", "/downloads/../server.sqlite", "/downloads/"})
    EXPECT_EQ(ask({.address = connection.address + path}).status, 404);
}

TEST_F(ServerTest, ADownloadThatIsRemovedWhileTheServerReadsIsNoProblem) {
  const auto downloads = folder / "downloads";
  writeFile(downloads / "balancing_data-1.0.0.json", "{}");
  writeFile(downloads / "balancing_data-1.0.1.json", "broken");
  writeFile(downloads / "localisation-1.0.0.json",
            R"({"Assets/Resources/Localisation/strings_English.asset": "LETTER_SPRING_TITLE Spring"})");
  std::string problems;
  const auto sent = server::findNewestDownloads(downloads, [&](const std::string& problem) {
    problems += problem + "\n";
    std::filesystem::remove_all(downloads);  // before the server has read version 1.0.0
  });
  EXPECT_TRUE(problems.starts_with("balancing_data-1.0.1.json is not used: "));
  EXPECT_EQ(std::ranges::count(problems, '\n'), 1) << problems;
  EXPECT_TRUE(sent.tables.name.empty());
}

TEST_F(GameAndServer, TransactionsCountOnceOverABadNetwork) {
  RemotePlayerData rich = game->LoginAnswer().PlayerData;
  rich.Items.XPPotions = 1003;
  game->server.Send(requests::Save{.Profile = {rich}, .EventId = {}});
  Random chance(5);
  const auto often = [&](int times) { return chance.whole(0, times) == 0; };
  std::vector<std::function<void()>> late;
  sendToServer = [&](const HttpRequest& request, const Reply& reply) {
    if (often(40)) start();  // restarts the server, on average once in 40 requests
    if (often(12)) return reply({.error = "lost on the way there"});
    if (often(12)) testServer->answer(request, [](HttpResponse) {});
    testServer->answer(request, [&](HttpResponse response) {
      if (often(12)) return reply({.error = "lost on the way back"});
      if (often(12)) response.body += "garbled";
      if (often(12)) return late.push_back([reply, response] { reply(response); });
      reply(std::move(response));
    });
  };
  std::vector<AsyncOperation<>> deeds;
  for (int i = 0; i < 1000; ++i)
    deeds.push_back(game->server.Send(requests::ClaimPotion{.PotionType = 3, .Amount = 1}));
  for (int i = 0; i < 100'000 && !game->server.idle(); ++i) {
    pass();
    if (often(3)) std::ranges::for_each(std::exchange(late, {}), [](auto& deliver) { deliver(); });
  }
  EXPECT_TRUE(std::ranges::all_of(deeds, &AsyncOperation<>::IsSuccessful));
  EXPECT_FALSE(busyOverlay().on());
  EXPECT_FALSE(serverErrorPause().on());
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  sendToServer = [this](const HttpRequest& request, const Reply& reply) {
    testServer->answer(request, reply);
  };
  startGame();
  EXPECT_EQ(game->LoginAnswer().PlayerData.Items.XPPotions, 3);
}
