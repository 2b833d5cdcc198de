// Tests which requests the server accepts and what it stores, even after a crash or with a damaged database.
#include "server/server.h"

#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>

#include "../online/full_record.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "home.h"
#include "online/platform/request.h"
#include "server/accounts.h"
#include "server/beside_game.h"

using namespace online;

namespace {
std::string openssl(const std::string& arguments, const std::string& input) {
  const auto file = std::filesystem::temp_directory_path() / ("signed" + std::to_string(getpid()));
  writeFile(file, input);
  std::FILE* run = popen(("openssl dgst -sha1 " + arguments + " " + file.string()).c_str(), "r");
  char line[512] = "";
  (void)!fgets(line, sizeof line, run);
  pclose(run);
  std::filesystem::remove(file);
  const std::string text(line);
  return text.substr(text.rfind(' ') + 1, 40);
}

// Returns the option that gives `openssl` the key for signatures.
std::string keyOf(const SigningSecret& secret) {
  // Compute the key here, and not with the code under test.
  std::string bytes = fromBase64(secret.secret);
  const std::string mask = fromBase64(secret.mask);
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= mask[i];
  return "-hmac " + toHex(bytes);
}

std::string& headerOf(HttpRequest& request, std::string_view name) {
  return std::ranges::find(request.headers, name, &HttpHeaders::value_type::first)->second;
}

// Returns the profile without the fields that the server sets or corrects.
RemotePlayerData withoutServerFields(RemotePlayerData profile) {
  profile.User.UserID = 0;
  profile.User.IsBanned = false;
  profile.User.LifetimeStats.MissionsCompleted = profile.User.LifetimeStats.TotalMissionSetsCompleted = 0;
  profile.UnclaimedRewards.clear();
  // Ignore these dates: the server corrects them if they are too far in the future.
  profile.User.NextGachaTimeStamp = profile.MissionCollection.RefreshTimeStamp = 0;
  UserIVIStateData& videos = profile.User.UserIVIState;
  videos.StoreNextRefreshTimeStamp = videos.BundleNextRefreshTimeStamp = videos.CounterRefreshTimeStamp =
      profile.User.UserFOMOState.NextRefreshTimeStamp = 0;
  return profile;
}
}  // namespace

// The server must accept a request to its configured address or to the address in the `Host` header, and
// refuse all others.
TEST_F(ServerTest, AcceptsEachFormOfItsUrl) {
  const struct {
    const char *own, *asked, *host;
    bool isKnown = true;
  } all[] = {{"http://play.example:80", "http://play.example:80", "play.example"},
             {"http://127.1:8610", "http://127.1:8610", "127.0.0.1:8610"},
             // Behind a proxy, the `Host` header of a request can be empty.
             {"https://play.example", "https://play.example", ""},
             {"https://play.example", "https://home.example:8443", "home.example:8443"},
             {"http://play.example:8610", "http://127.0.0.1:8610", "127.0.0.1:8610"},
             {"http://play.example:8610", "http://other.example:8610", "play.example:8610", false}};
  for (auto& one : all) {
    connection.address = one.own;
    start();
    connection.address = one.asked;
    TestPlayer visitor(
        [&](HttpRequest request) {
          request.address = requestTarget(request.address);
          request.headers.emplace_back("Host", one.host);
          return ask(request);
        },
        connection);
    visitor.logIn();
    if (one.isKnown)
      visitor.ask(requests::RefreshFOMOState{});
    else
      visitor.refused(requests::RefreshFOMOState{});
  }
}

TEST_F(ServerTest, GivesANewPlayerACompleteProfile) {
  player.logIn();
  EXPECT_EQ(player.account, 1);
  const LoginResponseData login = player.ask(requests::Login{});
  const RemotePlayerData& profile = login.PlayerData;
  EXPECT_EQ(profile.User.UserID, 1);
  EXPECT_EQ(profile.Progress.CurrentFloor, 1);
  EXPECT_EQ(profile.Progress.MonsterSquadData.SquadIDs.size(), 1);
  for (auto& id : profile.Progress.MonsterSquadData.SquadIDs) {
    const auto monster = std::ranges::find(profile.Monsters, id, &RemoteMonster::ID);
    ASSERT_NE(monster, profile.Monsters.end());
    EXPECT_EQ(monster->Level.Level, 1);
    EXPECT_EQ(monster->Level.Enhancements, 1);
  }
  EXPECT_FALSE(profile.MissionCollection.Missions.empty());
  EXPECT_GT(profile.MissionCollection.RefreshTimeStamp, utc);
  EXPECT_EQ(login.OfflineEarnings.NumMinionKills, 0);

  std::vector<int> headers;
  for (auto& packet : readPackets(player.answer.body)) headers.push_back(packet.header);
  EXPECT_EQ(headers, (std::vector{150, 44, 61, 62, 63, 64, 65, 170}));
  EXPECT_EQ(player.findPacket(packets::EventProgressEventID), 0);
  EXPECT_EQ(player.ask(requests::GetTime{}), 1'800'000'000);
}

// A second process saves one district after the other until it is killed. No confirmed save may be lost.
TEST_F(ServerTest, KeepsEveryConfirmedSaveWhenItIsKilled) {
  constexpr int kills = 5;
  player.logIn();
  const RemotePlayerData first = player.profile();
  RemotePlayerData profile = fullRecord<RemotePlayerData>();
  profile.Progress.CurrentFloor = 1;
  profile.Progress.MonsterSquadData = first.Progress.MonsterSquadData;
  profile.Monsters = first.Monsters;
  player.save(profile);
  for (int i = 0; i < kills; ++i) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    testServer.reset();
    const pid_t child = fork();
    if (child == 0) {
      start();
      for (int floor = profile.Progress.CurrentFloor + 1;; ++floor) {
        profile.Progress.CurrentFloor = floor;
        player.save(profile);
        (void)!write(pipes[1], &floor, sizeof floor);
      }
    }
    close(pipes[1]);
    int confirmed = 0;
    ASSERT_EQ(read(pipes[0], &confirmed, sizeof confirmed), ssize_t{sizeof confirmed});
    usleep(gameRandom().whole(0, 20'000));
    kill(child, SIGKILL);
    while (read(pipes[0], &confirmed, sizeof confirmed) == sizeof confirmed) {
    }
    waitpid(child, nullptr, 0);
    close(pipes[0]);

    start();
    const RemotePlayerData found = player.profile();
    EXPECT_GE(found.Progress.CurrentFloor, confirmed);
    // The server may have been killed after storing one more save, but before confirming it.
    EXPECT_LE(found.Progress.CurrentFloor, confirmed + 1);
    profile.Progress.CurrentFloor = found.Progress.CurrentFloor;
    EXPECT_EQ(toJson(withoutServerFields(found)).text(), toJson(withoutServerFields(profile)).text());
    EXPECT_EQ(found.User.UserID, 1);
    EXPECT_FALSE(found.User.IsBanned);
  }
}

TEST_F(ServerTest, ChecksTheSignatureOfEveryByte) {
  player.logIn();
  HttpRequest post = player.request(requests::LevelMonster{"dino"});
  EXPECT_EQ(openssl(keyOf(connection.post), post.body + player.session), headerOf(post, "rhash"));
  HttpRequest get = player.request(requests::RefreshMissions{});
  EXPECT_EQ(openssl(keyOf(connection.get), get.address + player.session + headerOf(get, "nonce")),
            headerOf(get, "rhash"));

  const auto isRefused = [&](const HttpRequest& request) {
    player.answer = player.send(request);
    const auto refusal = player.findPacket(packets::ErrorMessage);
    return refusal && refusal->Description == "the signature is wrong";
  };
  const auto changed = [](HttpRequest request, auto&& change) {
    change(request);
    return request;
  };
  const auto flip = [](std::string& text) { text[text.size() / 2] ^= 1; };
  for (const HttpRequest& request : {post, get}) {
    EXPECT_TRUE(isRefused(changed(request, [&](auto& r) { flip(headerOf(r, "rhash")); })));
    EXPECT_TRUE(isRefused(changed(request, [&](auto& r) { flip(headerOf(r, "session-id")); })));
    EXPECT_TRUE(isRefused(changed(request, [&](auto& r) { headerOf(r, "rhash").clear(); })));
  }
  for (size_t i = 0; i < post.body.size(); ++i)
    EXPECT_TRUE(isRefused(changed(post, [&](auto& r) { r.body[i] ^= 1; })));
  EXPECT_TRUE(isRefused(changed(get, [&](auto& r) { flip(headerOf(r, "nonce")); })));
  EXPECT_FALSE(isRefused(post));
  EXPECT_FALSE(isRefused(get));

  HttpRequest platform = player.platformRequest("/user/alias", Json::Object{{"alias", "Mo"}});
  const auto alias = [&](const HttpRequest& request) {
    return readJson(player.send(request).body).find("alias") != nullptr;
  };
  EXPECT_FALSE(alias(changed(platform, [](auto& r) { r.body[18] = 'N'; })));
  EXPECT_TRUE(alias(platform));
  EXPECT_FALSE(alias(platform)) << "a request that changes something must count once";
}

TEST_F(ServerTest, RejectsANonceThatWasUsedInAnotherRequest) {
  player.logIn();
  const RemotePlayerData before = player.profile();
  const auto asSave = [&](HttpRequest overheard) {
    overheard.address = connection.address + "/zqt/2/user/save";
    player.answer = player.send(overheard);
    return player.findPacket(packets::ErrorMessage).value_or(ErrorResponse{}).Description;
  };
  const HttpRequest question = player.request(requests::FetchEventData{});
  player.send(question);
  EXPECT_EQ(asSave(question), "this nonce has been used before");
  const HttpRequest refused = player.request(requests::CollectEventReward{.EventId = 99});
  player.send(refused);
  EXPECT_EQ(asSave(refused), "this nonce has been used before");
  const HttpRequest twice = player.request(requests::ClaimPotion{3, 0}, "twice"),
                    secondTry = player.request(requests::ClaimPotion{3, 0}, "twice");
  player.send(twice);
  player.send(secondTry);
  EXPECT_EQ(asSave(secondTry), "this nonce has been used before");

  // A save needs a profile that can be played. A FetchEventData request, sent as a save, has no profile at
  // all.
  EXPECT_EQ(asSave(player.request(requests::FetchEventData{})),
            "the profile has no monster that could fight");
  RemotePlayerData stranger = before;
  stranger.Monsters.front().ID = stranger.Progress.MonsterSquadData.SquadIDs.front() = "nobody";
  player.refused(requests::Save{.Profile = {stranger}, .EventId = {}});
  EXPECT_EQ(toJson(player.profile()).text(), toJson(before).text());

  // A request without a valid signature is refused before its content is parsed.
  HttpRequest unsignedOne = player.platformRequest("/time", Json::Object());
  unsignedOne.body.replace(unsignedOne.body.find("nonce"), 1, "\"");
  EXPECT_EQ(*readJson(player.send(unsignedOne).body).find("error")->find("message")->as<std::string>(),
            "the signature is wrong");
}

TEST_F(ServerTest, AcceptsOnlyTheAccountsSecretAndSession) {
  player.logIn();
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  other.logIn();
  EXPECT_EQ(other.account, 2);
  other.session = player.session.substr(1) + "0";
  EXPECT_EQ(other.refused(requests::Login{}).ErrorCode, ErrorCode::InvalidSession);
  const Json login = other.platform("/user/login/login",
                                    Json::Object{{"login", Json::Object{{"type", "guid"}, {"token", "1"}}}});
  EXPECT_EQ(login.find("error")->find("code")->nearestWholeNumber(), 20002);

  // The server's files must not contain the player's secret or his session ID in readable form.
  std::string kept;
  for (auto& entry : std::filesystem::directory_iterator(folder)) {
    kept += readFile(entry.path());
    EXPECT_EQ(entry.status().permissions() & std::filesystem::perms(077), std::filesystem::perms::none)
        << entry.path();
  }
  EXPECT_EQ(kept.find(player.secret), kept.npos);
  EXPECT_EQ(kept.find(player.session), kept.npos);
  EXPECT_NE(kept.find("Quillfen1"), kept.npos);
}

TEST_F(ServerTest, CreatesANewDatabaseWhenTheOldOneIsDamaged) {
  player.logIn();
  testServer.reset();
  writeFile(folder / "server.sqlite", std::string(9000, 'x'));
  start();
  EXPECT_TRUE(std::filesystem::exists(folder / "server.sqlite.damaged"));
  EXPECT_EQ(loggedErrors("The database is damaged"), 1);
  player.logIn();  // the new database accepts the secret that the device has saved
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 1);
}

// A damaged row in the database must not lock its player out. He loses at most the data in that row.
TEST_F(ServerTest, LetsPlayersWithDamagedRowsGoOn) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Progress.CurrentFloor = 30;
  player.save(profile);
  player.ask(requests::BuyOffer{"gems"});
  testServer.reset();
  server::Database(folder / "server.sqlite").runScript(R"(
    UPDATE accounts SET big_draws = -1, alias = x'ff41';
    INSERT INTO helpings VALUES (1, 1, x'90');
    INSERT INTO helpings VALUES (2, 1, 'x');
    INSERT INTO post VALUES (100, 1, 'help-1', 0);
    INSERT INTO post VALUES (101, 1, 'help-2', 0);
    INSERT INTO hunters VALUES (1, 1, 7, 'x');
    INSERT INTO rewards VALUES (1000, 1, '1-1000', 'x');
    UPDATE profiles SET profile = 'x')");
  start();
  for (int i = 0; i < 3; ++i) {
    player.logIn();
    const RemotePlayerData found = player.profile();
    EXPECT_EQ(found.Progress.CurrentFloor, 30) << "the profile must come from its copy";
    EXPECT_EQ(std::ranges::count(found.UnclaimedRewards, "PremiumPack5", &RemoteRewardData::PremiumPackId),
              1);
    player.ask(requests::GetGachaReward{});
    player.ask(requests::ClaimReward{"1-1000"});
  }
  EXPECT_EQ(loggedErrors("of player 1 is damaged"), 4) << "each damaged row must be logged once";
}

// The server copies profiles from time to time. When it ends, it copies those that have changed since.
TEST_F(ServerTest, CopiesChangedProfilesToFilesWhenItEnds) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  const auto copy = folder / "profiles" / toHex(rawSha256(player.secret));
  for (const int floor : {30, 31, 32}) {
    profile.Progress.CurrentFloor = floor;
    player.save(profile);
  }
  EXPECT_FALSE(exists(copy));
  testServer.reset();
  EXPECT_EQ(fromMessagePack<RemotePlayerData>(readFile(copy)).Progress.CurrentFloor, 32);
}

// Other players must not wait while the server writes the copy of a profile.
TEST_F(ServerTest, CopiesProfilesInTheBackground) {
  player.logIn();
  // A folder with the name of the copy's temporary file makes the copying fail.
  std::filesystem::create_directories(folder / "profiles" / (toHex(rawSha256(player.secret)) + ".tmp"));
  std::promise<void> answered;
  bool hasWaited = false;
  // This listener is called when the copying fails. It waits until `newcomer` has his answers, and times out
  // if the server does not answer while it copies.
  const auto copying = listenToLog([&, isAnswered = answered.get_future().share()](auto&) {
    hasWaited |= isAnswered.wait_for(std::chrono::seconds(5)) == std::future_status::timeout;
  });
  player.profile();
  TestPlayer newcomer{[this](const HttpRequest& request) { return ask(request); }, connection};
  newcomer.logIn();
  newcomer.profile();
  answered.set_value();
  testServer.reset();
  EXPECT_FALSE(hasWaited);
  EXPECT_EQ(loggedErrors("The copy of a profile cannot be written"), 1);
}

// An account can have the keys of several phones. If the database is lost, each key must still lead to the
// profile.
TEST_F(ServerTest, EachPhoneFindsItsProfileAfterTheDatabaseIsLost) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  std::vector<TestPlayer> phones(
      2, TestPlayer{[this](const HttpRequest& request) { return ask(request); }, connection});
  for (auto& phone : phones) {
    phone.logIn();
    phone.profile();
    testServer.reset();
    server::Database(folder / "server.sqlite")
        .run("UPDATE keys SET account = ? WHERE account = ?", player.account, phone.account);
    start();
  }
  player.logIn();
  player.profile();
  profile.Progress.CurrentFloor = 30;
  player.save(profile);
  testServer.reset();
  std::filesystem::remove(folder / "server.sqlite");

  // If the server cannot read the backups of profiles, it must refuse the login, and not create a new
  // profile.
  std::filesystem::rename(folder / "profiles", folder / "whole");
  writeFile(folder / "profiles", "");
  start();
  player.logIn();
  player.refused(requests::Login{});
  EXPECT_EQ(loggedErrors("A player cannot log in, because the copy of his profile cannot be read"), 1);
  std::filesystem::remove(folder / "profiles");
  std::filesystem::rename(folder / "whole", folder / "profiles");

  phones.push_back(player);
  for (auto& phone : phones) {
    phone.logIn();
    EXPECT_EQ(phone.profile().Progress.CurrentFloor, 30);
  }
}

// An operator restores a backup, but the copies of the profiles have survived.
TEST_F(ServerTest, ARestoredBackupKeepsNewerProfiles) {
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  const auto save = [](TestPlayer& who, int district) {
    RemotePlayerData profile = who.profile();
    profile.Progress.CurrentFloor = district;
    who.save(profile);
  };
  const auto district = [](TestPlayer& who) { return who.profile().Progress.CurrentFloor; };
  for (TestPlayer* who : {&player, &other}) who->logIn(), save(*who, 10);
  const std::string backup = backUp();
  save(player, 30);
  utc -= 3 * 86400;  // the clock is set back: the newest profile then has the oldest date
  save(player, 31);
  restore(backup);
  EXPECT_EQ(district(player), 31);
  EXPECT_EQ(district(other), 10) << "this player has not played since the backup";

  // If a new database takes the place of the damaged one, both players get new account numbers.
  save(other, 20);
  restore("damaged");
  EXPECT_EQ(loggedErrors("The database is damaged"), 1);
  for (TestPlayer* who : {&player, &other}) who->logIn();
  save(player, 32);
  restore(backup);
  for (TestPlayer* who : {&player, &other}) who->logIn();
  EXPECT_EQ(district(player), 32);
  EXPECT_EQ(district(other), 20);

  // The support staff gives the player the account of the other one. The copy of his own profile must not
  // replace that account's profile, though it has more changes.
  for (int i = 0; i < 9; ++i) save(player, 40 + i);
  testServer.reset();
  server::Database(folder / "server.sqlite")
      .run("UPDATE keys SET account = ? WHERE account = ?", other.account, player.account);
  start();
  player.logIn();
  EXPECT_EQ(district(player), 20);
}

TEST_F(ServerTest, GamesGoOnWhileABackupIsRestored) {
  player.logIn();
  player.save(player.profile());
  const std::string backup = backUp();
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Progress.CurrentFloor = 20;
  player.save(profile);
  restore(backup);
  EXPECT_EQ(player.refused(requests::Save{.Profile = {profile}, .EventId = {}}).ErrorCode,
            ErrorCode::InvalidSession);
  player.logIn();  // as the game does after this error
  profile.Progress.CurrentFloor = 21;
  player.save(profile);
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 21);
}

TEST_F(ServerTest, ARestoredBackupPaysNothingTwice) {
  const auto winChest = [this] {
    do player.ask(requests::CompleteFloor{});
    while (player.findPacket(packets::PendingRewards)->Rewards.empty());
    return player.findPacket(packets::PendingRewards)->Rewards.front().Hash;
  };
  player.logIn();
  player.profile();
  const auto before = winChest();
  const std::string backup = backUp();
  player.ask(requests::ClaimRewards{{before}});
  const auto since = winChest();
  player.ask(requests::ClaimRewards{{since}});
  const auto unopened = winChest();
  player.ask(requests::ClaimOneOffReward{1});
  utc += 3 * 86400;
  RemotePlayerData profile = player.profile();
  profile.Wallet.SoftCurrency += 100;
  player.save(profile);
  restore(backup);
  player.logIn();
  const auto login = player.ask(requests::Login{});
  const auto& unclaimed = login.PlayerData.UnclaimedRewards;
  ASSERT_EQ(unclaimed.size(), 1u);
  EXPECT_EQ(unclaimed.front().Hash, unopened);
  EXPECT_EQ(login.OfflineEarnings.NumMinionKills, 0);
  player.ask(requests::ClaimRewards{{unopened}});
  player.refused(requests::ClaimOneOffReward{1});
  utc += 60;
  EXPECT_NE(winChest(), since) << "the game would take the new chest for the one that it has opened";
}

// The first request of a game that has been running all the time can be any.
TEST_F(ServerTest, ARequestToThePlatformAfterARestoreDoesNotReplaceTheNewerProfile) {
  int district = 10;
  for (const std::string path : {"/time", "/user/alias"}) {
    player.logIn();
    player.profile();
    player.logIn();  // the new session takes over with its first request
    const std::string backup = backUp();
    RemotePlayerData profile = player.profile();
    profile.Progress.CurrentFloor = ++district;
    player.save(profile);
    restore(backup);
    player.platform(path, Json::Object{{"alias", "Zoe"}});
    start();  // writes all copies first
    player.logIn();
    EXPECT_EQ(player.profile().Progress.CurrentFloor, district) << path;
  }
}

TEST_F(ServerTest, ARestoredBackupKeepsNewerNames) {
  player.logIn();
  player.profile();
  const std::string backup = backUp();
  player.platform("/user/alias", Json::Object{{"alias", "Zoe"}});
  restore(backup);
  player.logIn();
  EXPECT_TRUE(server::Database(folder / "server.sqlite").has("SELECT 1 FROM accounts WHERE alias = 'Zoe'"));
}

// A tablet sleeps with an open game while its owner plays on his phone, and the server loses its disk.
TEST_F(ServerTest, AnOutdatedDeviceCannotSaveAfterABackupIsRestored) {
  player.logIn();
  const RemotePlayerData old = player.profile();
  TestPlayer tablet = player;
  const std::string backup = backUp();
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Progress.CurrentFloor = 30;
  player.save(profile);
  restore(backup);
  EXPECT_EQ(tablet.refused(requests::Save{.Profile = {old}, .EventId = {}}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode);
  player.logIn();
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 30);
}

TEST_F(ServerTest, ARestoredBackupIsUsedIfTheCopyOfAProfileIsDamaged) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  player.save(profile);
  const std::string backup = backUp();
  profile.Progress.CurrentFloor = 30;
  player.save(profile);
  const auto copy = folder / "profiles" / toHex(rawSha256(player.secret));
  restore(backup, [&] { writeFile(copy, readFile(copy).substr(0, 100)); });
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 1);
  EXPECT_EQ(loggedErrors("The profile's copy of player 1 is damaged"), 1);
}

// Phones keep their account numbers. Even a server with an older or new database must not reuse them.
TEST_F(ServerTest, GivesNoAccountNumberTwiceWithAnOlderOrNewDatabase) {
  player.logIn();
  player.profile();
  testServer.reset();
  const std::string backup = readFile(folder / "server.sqlite");
  std::set<int64_t> numbers{player.account};
  for (const std::string& memory : {backup, backup, std::string(9000, 'x')}) {
    start();
    utc += 3600;
    for (int i = 0; i < 3; ++i) {
      TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
      other.logIn();
      EXPECT_TRUE(numbers.insert(other.account).second) << other.account;
    }
    testServer.reset();
    for (auto* file : {"server.sqlite-wal", "server.sqlite-shm"}) EXPECT_FALSE(exists(folder / file));
    writeFile(folder / "server.sqlite", memory);
  }
  start();
  TestPlayer last{[this](const HttpRequest& request) { return ask(request); }, connection};
  last.logIn();
  EXPECT_TRUE(numbers.insert(last.account).second) << last.account;
  EXPECT_EQ(loggedErrors("The database is damaged"), 1);
}

// Earlier versions stored nonces and transaction ids as plain text. Transactions belonged to a session, not
// to an account.
TEST_F(ServerTest, UsesDatabasesOfEarlierVersions) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Items.XPPotions = 5;
  player.save(profile);
  testServer.reset();
  const HttpRequest old = player.request(requests::GetCloudProfiles{.OtherTrivaneId = player.account});
  {
    server::Database database(folder / "server.sqlite");
    database.runScript(R"(
      CREATE TABLE nonces (nonce TEXT PRIMARY KEY, time INTEGER NOT NULL) WITHOUT ROWID;
      CREATE TABLE answers (session BLOB NOT NULL, request TEXT NOT NULL, answer BLOB NOT NULL,
        time INTEGER NOT NULL, PRIMARY KEY (session, request)) WITHOUT ROWID;
      DROP TABLE asked; DROP TABLE deeds;)");
    database.run("INSERT INTO nonces VALUES (?, ?)",
                 std::string_view(*readJson(old.body).find("nonce")->as<std::string>()), int64_t(utc));
    database.run("INSERT INTO answers VALUES (?, '/zqt/reward/claim_potion former', '', ?)",
                 server::Bytes{rawSha256(player.session)}, int64_t(utc));
  }
  start();
  player.answer = player.send(old);
  EXPECT_TRUE(player.findPacket(packets::ErrorMessage)) << "a nonce that was used before must be refused";
  EXPECT_EQ(player.send(player.request(requests::ClaimPotion{3, 1}, "former")).body, "");
  EXPECT_EQ(player.profile().Items.XPPotions, 5) << "a transaction that was done before must not count again";
  utc += 86400 + 1;
  player.answer = player.send(player.request(requests::ClaimPotion{3, 1}, "former"));
  EXPECT_EQ(player.findPacket(packets::ErrorMessage).value_or(ErrorResponse{}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode)
      << "after a day the answer is gone, so the game must load the profile again";

  testServer.reset();
  // The column `draws` must still exist: earlier versions of the server use it, and the owner may go back to
  // one.
  server::Database(folder / "server.sqlite").runScript("UPDATE accounts SET draws = draws + 1");
}

TEST_F(ServerTest, AcceptsSavesOnlyFromTheLatestLogin) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  TestPlayer older = player;
  player.logIn();
  player.profile();
  profile.Level.XP = 5;
  player.save(profile);
  EXPECT_EQ(older.refused(requests::Save{.Profile = {profile}, .EventId = {}}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode);
  EXPECT_EQ(older.refused(requests::FinishBerserk{.NewFloor = 3}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode);
  EXPECT_EQ(older.refused(requests::Prestige{}).ErrorCode, ErrorCode::SaveDataForIncorrectMode);
  EXPECT_EQ(older.refused(requests::Login{}).ErrorCode, ErrorCode::InvalidSession)
      << "a login that arrives late must be refused";
  EXPECT_EQ(player.profile().Level.XP, 5);

  player.ask(requests::Save{.Profile = {profile}, .EventId = {}, .Number = 8});
  profile.Level.XP = 4;
  player.refused(requests::Save{.Profile = {profile}, .EventId = {}, .Number = 7});
  EXPECT_EQ(player.profile().Level.XP, 5) << "a save that arrives late must not replace a newer one";

  player.ask(requests::Prestige{});
  profile.Progress.CurrentFloor = 60;
  player.ask(requests::Save{.Profile = {profile}, .EventId = {}, .Number = 8});
  EXPECT_EQ(player.profile().Progress.CurrentFloor, 1)
      << "a save that arrives twice must not undo a prestige";
}

// The answer to a login can get lost. So the server accepts the old session until the player uses the new
// one.
TEST_F(ServerTest, KeepsTheSessionWhenTheAnswerToALoginIsLost) {
  const auto nameOf = [](const RemotePlayerData& profile) {
    const Json statistics = readJson(profile.User.LifetimeStats.JsonDump);
    const Json* name = statistics.find(online::saveName);
    return name ? *name->as<std::string>() : "";
  };
  const auto isRefused = [](TestPlayer& who) {
    std::optional<ErrorResponse> refusal;
    who.ask(requests::ClaimPotion{3, 1}, &refusal);
    return refusal && refusal->ErrorCode == ErrorCode::SaveDataForIncorrectMode;
  };
  player.logIn();
  const std::string name = nameOf(player.profile());
  TestPlayer former = player, unheard = player;
  unheard.logIn();
  EXPECT_FALSE(isRefused(former));
  player.logIn();
  EXPECT_FALSE(isRefused(player));
  EXPECT_TRUE(isRefused(former) && isRefused(unheard));
  player.logIn();
  EXPECT_EQ(nameOf(player.profile()), name) << "the same device must go on with its profile";

  TestPlayer other = player;
  other.session.clear();
  other.logIn();
  EXPECT_TRUE(isRefused(other)) << "a device without a profile must log in first";
  EXPECT_NE(nameOf(other.profile()), name);
  EXPECT_TRUE(isRefused(player));
  player.logIn();
  EXPECT_TRUE(isRefused(player)) << "a device with an older profile must be refused";
}

TEST_F(ServerTest, StoresLargeProfilesAndRefusesHugeOnes) {
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Level.XP = 5;
  profile.User.LifetimeStats.JsonDump = std::string(80'000, 'x');
  player.save(profile);
  EXPECT_EQ(player.profile().User.LifetimeStats.JsonDump.size(), 80'000u);
  profile.Level.XP = 6;
  profile.User.LifetimeStats.JsonDump = std::string(100'000, 'x');
  EXPECT_EQ(player.refused(requests::Save{.Profile = {profile}, .EventId = {}}).Description,
            "the profile is too large");
  EXPECT_EQ(player.refused(requests::Save{.Profile = {profile}, .EventId = 5}).ErrorCode,
            ErrorCode::SaveDataForIncorrectMode);
  // Many small records take up few bytes in a request, but much memory. The server must refuse them.
  RemotePlayerData crowded = player.profile();
  const std::vector<RemoteSkillTree> trees(1000);
  crowded.User.LifetimeStats.JsonDump.clear();
  crowded.Monsters.assign(6, {.ID = "dino", .SkillData = PlayerMonsterSkillData{.SkillTrees = trees}});
  EXPECT_LT(toMessagePack(crowded).size(), 40'000u);
  EXPECT_EQ(player.refused(requests::Save{.Profile = {crowded}, .EventId = {}}).Description,
            "the profile is too large");

  // A login also sends the device's copy of the profile. If the server cannot read that copy, the login must
  // still succeed: otherwise the player could never log in again.
  RemotePlayerData named = player.profile();
  named.User.LifetimeStats.JsonDump = R"({"Save":"mine"})";
  player.save(named);
  HttpRequest login = player.request(
      requests::Login{.Unsaved = requests::Unsaved{.Profile = {profile}, .Saves = {"mine"}, .Deeds = {}}});
  for (const char* kept : {"", "???"}) {
    Json body = readJson(login.body);
    body["nonce"] = toHex(randomBytes(32));
    if (*kept) body["u"]["Profile"] = kept;
    login.body = body.text();
    headerOf(login, "rhash") = connection.post.sign(login.body + player.session);
    player.answer = player.send(login);
    EXPECT_TRUE(player.findPacket(packets::LoginRequest)) << kept;
  }

  profile.User.LifetimeStats.JsonDump = std::string(80'000, 'x');
  profile.Items.FrenzyPotions = 1;
  player.save(profile);
  player.ask(requests::StartBerserk{});
  const std::vector<PerkData> tooMany(1000, {.PerkId = std::string(100, 'x')});
  EXPECT_EQ(player.refused(requests::FinishBerserk{.NewFloor = 2, .Perks = {tooMany}}).Description,
            "the profile is too large");

  // A profile that has grown too large on an older server can still be played.
  RemotePlayerData old = player.profile();
  old.User.LifetimeStats.JsonDump = std::string(300'000, 'x');
  server::Database(folder / "server.sqlite")
      .run("UPDATE profiles SET profile = ?", server::Bytes{toMessagePack(old)});
  player.logIn();
  EXPECT_EQ(player.profile().User.LifetimeStats.JsonDump.size(), 300'000u);
  player.save(old);

  const std::string bytes = toMessagePack(fullRecord<RemotePlayerData>());
  for (size_t size = 0; size < bytes.size(); ++size) {
    HttpRequest request = player.request(requests::Save{});
    Json body = readJson(request.body);
    body["d"] = toBase64(std::string_view(bytes).substr(0, size));
    request.body = body.text();
    headerOf(request, "rhash") = connection.post.sign(request.body + player.session);
    player.answer = player.send(request);
    const auto refusal = player.findPacket(packets::ErrorMessage);
    ASSERT_TRUE(refusal) << size;
    EXPECT_TRUE(refusal->Description.starts_with("the request.d: message")) << refusal->Description;
  }
  EXPECT_EQ(player.profile().Level.XP, 6);
}

TEST_F(ServerTest, LimitsHowMuchAnAccountCanStore) {
  player.logIn();
  TestPlayer oldest = player;
  for (int i = 0; i < 120; ++i, ++utc) player.logIn();
  EXPECT_GT(player.profile().Monsters.size(), 0u);
  EXPECT_EQ(oldest.refused(requests::FetchEventData{}).ErrorCode, ErrorCode::InvalidSession);
  const auto refusalOf = [&](int board) {
    const Json answer =
        player.platform("/leaderboard/v1/score/submit",
                        Json::Object{{"lb_name", "Event " + std::to_string(board)}, {"score", 1}});
    return answer.find("error") != nullptr;
  };
  for (int board = 0; board < 100; ++board) EXPECT_FALSE(refusalOf(board));
  EXPECT_TRUE(refusalOf(100));
  EXPECT_FALSE(refusalOf(7)) << "a new score on a known leaderboard must be accepted";
  testServer.reset();

  server::ServerContext world(
      folder / "server.sqlite", connection, [this] { return utc; }, 7);
  const auto count = [&](const std::string& table) {
    auto rows = world.database.query("SELECT count(*) FROM " + table);
    return rows.next() ? rows.number(0) : 0;
  };
  EXPECT_EQ(count("sessions"), 50);
  EXPECT_EQ(count("overtaken"), 49);

  const std::string answer(1 << 20, 'x');
  const auto isKept = [&](int64_t account, const std::string& deed) {
    server::cacheAnswer(world, account, deed, answer);
    return server::cachedAnswer(world, account, deed).has_value();
  };
  for (int i = 0; i < 9; ++i) EXPECT_TRUE(isKept(1, std::to_string(i)));
  EXPECT_FALSE(isKept(1, "too much for a day"));
  EXPECT_TRUE(isKept(2, "another's"));
  utc += 86400;
  EXPECT_TRUE(isKept(1, "the next day"));
}

// If the server deleted all old rows of its database at once, clients would have to wait.
TEST_F(ServerTest, DeletesOldRowsLittleByLittle) {
  player.logIn();
  server::Database database(folder / "server.sqlite");
  const auto left = [&](const std::string& which) {
    auto rows = database.query("SELECT count(*) FROM " + which);
    return rows.next() ? rows.number(0) : 0;
  };
  const auto now = static_cast<int64_t>(utc);
  for (const auto& [kind, time] :
       {std::pair("asked", int64_t{0}), {"deeds", int64_t{0}}, {"deeds", now - 100'000}}) {
    for (int i = 0; i < 20; ++i) {
      const std::string answer = kind == std::string("deeds") ? ", 'yes'" : "";
      database.run("INSERT INTO " + std::string(kind) + " VALUES (randomblob(16), ?" + answer + ")", time);
    }
  }
  player.logIn();
  EXPECT_EQ(left("asked WHERE time = 0"), 18);
  for (int i = 0; i < 25; ++i) player.logIn();
  EXPECT_EQ(left("asked WHERE time = 0") + left("deeds WHERE time = 0"), 0);
  EXPECT_EQ(left("deeds WHERE answer = x'00'"), 20)
      << "the server must still know that these transactions were done";
}

TEST_F(ServerTest, ReturnsTheRowsOfALeaderboardAroundThePlayer) {
  player.logIn();
  const Json score = Json::Object{{"lb_name", "long"}, {"score", 150}};
  player.platform("/leaderboard/v1/score/submit", score);
  server::Database database(folder / "server.sqlite");
  for (int other = 1001; other <= 1300; ++other) {
    database.run("INSERT INTO accounts (id, alias, saved) VALUES (?, '', 0)", other);
    database.run("INSERT INTO scores VALUES ('long', ?, ?, '')", other, other - 1000);
  }
  const auto ranks = [&](const std::string& type) {
    const Json asked = Json::Object{{"lb_name", "long"}, {"lb_type", type}, {"limit_results", 5}};
    const Json answer = player.platform("/leaderboard/v1/score/get", asked);
    std::string ranks;
    for (auto& row : *answer.find("scores")->as<Json::List>()) ranks += row.find("rank")->text() + " ";
    return ranks;
  };
  EXPECT_EQ(ranks("all"), "149 150 151 151 153 ");
  EXPECT_EQ(ranks("user"), "151 ");
  EXPECT_EQ(ranks("leaders"), "1 2 3 4 5 ");
}

// The local server stores changes in the background, but must not answer before they are stored.
TEST_F(ServerTest, LocalServerAnswersOnlyWhenEverythingIsStored) {
  testServer.reset();
  auto beside = std::make_unique<server::LocalServer>(options());
  TestPlayer guest{[&](const HttpRequest& request) {
                     std::optional<HttpResponse> answer;
                     beside->answer(request, [&](HttpResponse response) { answer = std::move(response); });
                     while (!answer) beside->update();
                     return *answer;
                   },
                   connection};
  guest.logIn();
  RemotePlayerData profile = guest.profile();
  const auto saveWith = [&](int experience) {
    profile.Level.XP = experience;
    return guest.request(requests::Save{.Profile = {profile}, .EventId = {}});
  };

  const auto before = std::signal(SIGXFSZ, SIG_IGN);
  rlimit usual{};
  getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit full{100, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_FALSE(guest.send(saveWith(7)).error.empty()) << "a save that cannot be stored must not be confirmed";
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, before);
  EXPECT_EQ(guest.profile().Level.XP, 0);
  EXPECT_EQ(loggedErrors("Changes cannot be stored"), 1);

  int answers = 0;  // how many of the last two saves are answered before the server is destroyed
  for (const int experience : {8, 9})
    beside->answer(saveWith(experience),
                   [&](const HttpResponse& response) { answers += response.status == 200; });
  beside.reset();
  EXPECT_EQ(answers, 2);
  start();
  player.secret = guest.secret;
  player.logIn();
  EXPECT_EQ(player.profile().Level.XP, 9);
}

TEST_F(ServerTest, FindsTheAccountOfARequestByItsSessionOrSecret) {
  const auto errorOf = [this] {
    const Json answer = player.platform("/event/v1/ids/get", Json::Object{{"ids", Json::List{1}}});
    const Json* error = answer.find("error");
    return error ? error->find("code")->nearestWholeNumber() : std::nullopt;
  };
  EXPECT_EQ(errorOf(), int(backend::Error::InvalidSession));
  player.logIn();
  EXPECT_FALSE(errorOf());

  const auto accountOfRequest = [this](const Json& login) {
    return testServer->accountOfRequest(
        player.platformRequest("/user/state/load", Json::Object{{"login", login}}));
  };
  EXPECT_EQ(accountOfRequest(Json::Object()), player.account)
      << "the session must decide, whatever else the request says";
  player.session.clear();
  EXPECT_EQ(accountOfRequest(Json::Object{{"token", player.secret}}), player.account);
  EXPECT_EQ(accountOfRequest(Json::Object()), 0);

  const Json large = Json::Object{{"x", std::string(5000, 'x')}};
  const Json state = Json::Object{{"state", Json::Object{{"version", ""}, {"data", large}}}};
  EXPECT_TRUE(player.platform("/time", large).find("error"))
      << "long requests from strangers must be refused";
  player.logIn();
  EXPECT_EQ(testServer->accountOfRequest(player.platformRequest("/user/state/update", state)),
            player.account);
  EXPECT_TRUE(player.platform("/user/state/update", state).find("state"));
}

// Sends each of 1,000 transactions again and again until its answer arrives, as the game does.
TEST_F(ServerTest, CountsEachTransactionOnceOverABadNetwork) {
  player.logIn();
  RemotePlayerData rich = player.profile();
  rich.Items.XPPotions = 1003;
  player.save(rich);
  Random chance(3);
  const auto travel = [&](const HttpRequest& request) -> std::optional<HttpResponse> {
    if (chance.whole(0, 5) == 0) return {};
    HttpRequest arrived = request;
    if (chance.whole(0, 5) == 0) arrived.body[chance.whole(0, static_cast<int>(arrived.body.size()))] ^= 4;
    HttpResponse answer = ask(arrived);
    if (chance.whole(0, 5) == 0) ask(request);
    if (chance.whole(0, 5) == 0) return {};
    return answer;
  };
  int attempts = 0;
  for (int deed = 1; deed <= 1000; ++deed) {
    for (bool confirmed = false; !confirmed; ++attempts) {
      if (chance.whole(0, 20) == 0) player.logIn();
      const auto answer =
          travel(player.request(requests::ClaimPotion{.PotionType = 3, .Amount = 1}, std::to_string(deed)));
      if (chance.whole(0, 200) == 0) start();
      confirmed = answer && answer->status == 200 && answer->body.empty();
    }
  }
  EXPECT_GT(attempts, 1500);
  EXPECT_EQ(player.profile().Items.XPPotions, 3);
}

TEST_F(ServerTest, SimulatedFaultsMakeTheirRequestsFail) {
  faults = {{"user/save", "refuse:1"},
            {"/time", "fail:1"},
            {"claim_potion", "drop:1"},
            {"user/login", "logout:1"},
            {"reward/pending_rewards", "garble"},
            {"handshake", "outdated:1"}};
  start();
  EXPECT_EQ(player.platform("/handshake").find("error")->find("code")->nearestWholeNumber(), 1150);
  EXPECT_EQ(*player.platform("/handshake").find("address")->as<std::string>(), connection.address);
  player.logIn();
  EXPECT_EQ(player.refused(requests::Login{}).ErrorCode, ErrorCode::InvalidSession);
  player.logIn();
  RemotePlayerData profile = player.profile();
  profile.Level.XP = 9;
  profile.Items.XPPotions = 5;
  player.refused(requests::Save{.Profile = {profile}, .EventId = {}});
  EXPECT_EQ(player.profile().Level.XP, 0);
  player.save(profile);
  EXPECT_EQ(player.profile().Level.XP, 9);
  EXPECT_EQ(player.send(player.request(requests::GetTime{})).status, 500);
  EXPECT_EQ(player.ask(requests::GetTime{}), 1'800'000'000);
  EXPECT_EQ(player.send(player.request(requests::ClaimPotion{3, 2})).status, 0);
  EXPECT_EQ(player.profile().Items.XPPotions, 3);
  const HttpResponse damaged = player.send(player.request(requests::GetUnclaimedRewards{}));
  EXPECT_THROW(readPackets(damaged.body), std::runtime_error);
  for (auto& [name, how] : {std::pair("time", "explode"), {"claim_potoin", "refuse"}}) {
    faults = {{name, how}};
    EXPECT_THROW(start(), std::runtime_error) << name;
  }
}

TEST_F(ServerTest, TheFaultNamedTrainDelaysAndLosesAnswers) {
  faults = {{"*", "train"}, {"time", "refuse:1"}};
  start();
  // The fault "refuse:1" lets only this first request fail. All later ones have the fault "train", which
  // simulates a bad network.
  EXPECT_EQ(player.send(player.request(requests::GetTime{})).status, 500);
  log.clear();
  constexpr int asked = 300;
  int answered = 0;
  for (int i = 0; i < asked; ++i) {
    testServer->answer(player.request(requests::GetTime{}), [&, since = time](const HttpResponse& answer) {
      ++answered;
      EXPECT_EQ(answer.status, 200);
      EXPECT_GE(time - since, 2);
      EXPECT_LT(time - since, 9);
    });
    time += 0.5;
    testServer->update();
  }
  for (int i = 0; i < 700; ++i, time += 0.5) testServer->update();
  const auto done = std::ranges::count(log, '\n');
  EXPECT_NEAR(answered, asked * 0.9, 15);
  // Some requests reach the server, but their answers are lost.
  EXPECT_GT(done, answered);
  EXPECT_LT(done, asked);
}
