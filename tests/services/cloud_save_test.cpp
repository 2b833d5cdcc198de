// Tests of the saved game, with which a player gets his account back on a new phone.
#include "../server/returning_player.h"
#include "core/root/binder.h"
#include "engine/system/files.h"
#include "platform/device/alert_view.h"
#include "platform/phone/phone.h"
#include "player/events/gameplay_events.h"
#include "services/accounts/cloud_save_system.h"
#include "services/accounts/social_system.h"

namespace {
using namespace Service;
using platform::SavedGame;

TEST(CloudProfile, HoldsTheLoginOfTheAccount) {
  backend::User user = backend::User::fromAuthService({"google", "mo", "token"}, 12);
  user.AllAuthServices.push_back({"guid", "secret", ""});
  CloudProfile profile = CreateCloudProfile(user);
  EXPECT_TRUE(profile.IsValid && profile.IsLocal && profile.IsNew());
  profile.SetPlayerData({.TrivaneId = 13, .PlayerLevel = 5});
  EXPECT_FALSE(profile.IsLoaded) << "data of another account must not be loaded";
  EXPECT_EQ(debugTextOfCloudProfile(profile).find("token"), std::string::npos);

  CloudProfile read;
  read.SetProfileData(profile.SerializedProfileData(), 7);
  EXPECT_TRUE(read.IsValid && !read.IsLocal && read == profile);
  const auto again = read.CreateTrivaneUser();
  ASSERT_TRUE(again);
  EXPECT_EQ(again->PrimaryAuthService()->Token, "token");
  EXPECT_EQ(again->findAuthService("guid")->ID, "secret");

  read.SetProfileData("", 12);
  EXPECT_TRUE(read.IsValid);
  for (const char* text :
       {"[1]", "7", "{", R"({"trivaneid":0,"auth_type":"guid","auth_id":"a","auth_token":""})",
        R"({"trivaneid":12,"auth_type":"guid","auth_id":"a"})"}) {
    read.SetProfileData(text, 12);
    EXPECT_FALSE(read.IsValid) << text;
    EXPECT_FALSE(read.CreateTrivaneUser());
  }
}

// A phone whose saved games answer only when a test calls answer().
struct SlowPhone : platform::SavedGames {
  // The only saved game on this phone, or nothing if reading it fails.
  std::optional<SavedGame> kept = SavedGame();
  // The name of the saved game. The first call of open() sets it.
  std::string name;
  std::vector<std::function<void()>> waiting;
  int written = 0;
  bool isFull = false;

  void open(const std::string& asked, std::function<void(std::optional<SavedGame>)> opened) override {
    if (name.empty()) name = asked;
    waiting.push_back([this, asked, opened] { opened(asked == name ? kept : SavedGame()); });
  }
  void commit(const std::string& asked, SavedGame game, std::function<void(bool)> done) override {
    waiting.push_back([this, asked, game, done] {
      if (!isFull && asked == name) kept = game, ++written;
      done(!isFull);
    });
  }
};

struct CloudSave : ReturningPlayer {
  SlowPhone* phone = new SlowPhone;
  std::unique_ptr<platform::SavedGames> before{
      std::exchange(platform::savedGames(), std::unique_ptr<platform::SavedGames>(phone))};
  CloudSaveSystem* saves = nullptr;
  int resets = 0;
  Subscription hearReset = App::Binder::EventBus.HardReset.connect([this](App::GameLoadType) { ++resets; });

  CloudSave() {
    App::Binder::SocialSystem = make<App::SocialSystem>();
    GameLogic::gameplayEvents().GameStateInitialized();
    saves = &systems->add<CloudSaveSystem>();
    pass();
  }
  ~CloudSave() override {
    end();
    App::Binder::SocialSystem = {};
    platform::savedGames() = std::move(before);
  }
  void answer() {
    for (auto& tell : std::exchange(phone->waiting, {})) tell();
    for (int i = 0; i < 5; ++i) pass();
  }
};

TEST_F(CloudSave, OverwritesASavedGameOnlyAfterReadingIt) {
  save();
  ASSERT_EQ(phone->waiting.size(), 1u) << "the saved game must be read before it is written";
  phone->kept.reset();
  answer();
  EXPECT_TRUE(phone->waiting.empty())
      << "a saved game that cannot be read may hold another account, and must not be overwritten";
  phone->kept = SavedGame();
  save();
  answer();
  save();  // saves again while the first save is still being written
  answer(), answer();
  EXPECT_EQ(phone->written, 2);
  phone->isFull = true;
  save();
  answer();
  EXPECT_FALSE(saves->IsLoginSaved() || saves->IsBusy());
  phone->isFull = false;
  save();
  answer();
  EXPECT_TRUE(saves->IsLoginSaved());
  CloudProfile profile;
  profile.SetProfileData(phone->kept->data, 0);
  EXPECT_EQ(profile.TrivaneID, game->platform.users.CurrentUser()->TrivaneID);
  EXPECT_EQ(phone->kept->description.find(profile.SerializedProfileData()), std::string::npos);
}

TEST_F(CloudSave, ReadsTheSavedGameAgainWhenAnotherPlayerSignsIn) {
  save();
  const auto ofTheFirst = std::exchange(phone->waiting, {});
  for (auto state : {App::PlatformConnectState::Unconnected, App::PlatformConnectState::Connected})
    App::Binder::EventBus.OnPlatformConnectStateChanged(state);
  EXPECT_EQ(phone->waiting.size(), 1u) << "the saved game of the new player must be read";
  for (auto& tell : ofTheFirst) tell();
  for (int i = 0; i < 5; ++i) pass();
  EXPECT_EQ(phone->waiting.size(), 1u) << "nothing may be written before that game was read";
}

TEST_F(CloudSave, DoesNotOverwriteAnotherPlayersGameUnread) {
  save(), answer(), answer();
  ASSERT_TRUE(saves->IsLoginSaved());
  const auto file = platform::simulatedPhoneFolder() / "player.json";
  writeFile(file, R"({"id":"mo"})");
  // Now another player, Mo, uses the phone, and his saved game cannot be read. The game must not overwrite
  // it.
  phone->kept.reset();
  const int before = phone->written;
  save(), answer(), answer();
  EXPECT_EQ(phone->written, before) << "the game that is there may be Mo's only way back to his account";
  std::filesystem::remove(file);
}

TEST_F(CloudSave, DropsTheQuestionAboutAccountsWhenAnotherPlayerSignsIn) {
  TestPlayer old{[this](const HttpRequest& request) { return ask(request); }, connection};
  old.logIn();
  auto profile = old.profile();
  profile.Level.Level = 9;
  old.save(profile);
  phone->kept->data =
      CreateCloudProfile(backend::User::fromAuthService({"guid", old.secret, ""}, old.account))
          .SerializedProfileData();
  answer();
  ASSERT_TRUE(saves->ShouldShowConflictPopup());
  phone->kept = SavedGame();
  for (auto state : {App::PlatformConnectState::Unconnected, App::PlatformConnectState::Connected})
    App::Binder::EventBus.OnPlatformConnectStateChanged(state);
  EXPECT_FALSE(saves->ShouldShowConflictPopup())
      << "the question about the first player's account must be gone";
  EXPECT_EQ(phone->waiting.size(), 1u) << "the saved game of the new player must be read";
  save(), answer(), answer();
  EXPECT_TRUE(saves->IsLoginSaved());
}

TEST_F(CloudSave, KeepsBothAccountsUntilThePlayerChooses) {
  const auto mine = *game->platform.users.CurrentUser();
  TestPlayer old{[this](const HttpRequest& request) { return ask(request); }, connection};
  old.logIn();
  auto profile = old.profile();
  profile.Level.Level = 9;  // the player's rank: above 1, the account does not count as new
  old.save(profile);
  phone->kept->data =
      CreateCloudProfile(backend::User::fromAuthService({"guid", old.secret, ""}, old.account))
          .SerializedProfileData();
  answer();
  ASSERT_TRUE(saves->ShouldShowConflictPopup());
  EXPECT_EQ(saves->ServerProfile()->PlayerRank, 9);
  save();
  answer();
  EXPECT_EQ(phone->written, 0);

  saves->ChooseProfile(*saves->ServerProfile());
  waitFor([&] { return resets > 0; });
  EXPECT_EQ(phone->written, 0) << "the saved game holds this account already";
  begin();
  EXPECT_EQ(game->platform.users.CurrentUser()->TrivaneID, old.account);
  EXPECT_EQ(me().progress.Rank, 9);
  EXPECT_NE(mine.TrivaneID, old.account);
}

// The saved game has the same account number as this player, but belongs to another server.
TEST_F(CloudSave, KeepsTheSavedGameOfAnotherServer) {
  const int64_t sameNumber = game->platform.users.CurrentUser()->TrivaneID;
  CloudProfile his = CreateCloudProfile(backend::User::fromAuthService({"guid", "secret", ""}, sameNumber));
  his.ProfileData["place"] = "http://play.example:8610";
  const std::string before = phone->kept->data = his.SerializedProfileData();
  save(), answer(), answer();
  ASSERT_TRUE(platform::visibleAlert()) << "the player must be asked whether the server has moved";
  platform::visibleAlert()->Press(0);
  for (int i = 0; i < 3; ++i) save(), answer();
  EXPECT_TRUE(saves->IsLoginSaved()) << "this account must be saved under another name";
  EXPECT_FALSE(saves->HasConflict());
  EXPECT_EQ(phone->kept->data, before);
}

TEST_F(CloudSave, FollowsAServerThatHasMoved) {
  TestPlayer old{[this](const HttpRequest& request) { return ask(request); }, connection};
  old.logIn();
  auto profile = old.profile();
  profile.Level.Level = 9;
  old.save(profile);
  CloudProfile his =
      CreateCloudProfile(backend::User::fromAuthService({"guid", old.secret, ""}, old.account));
  his.ProfileData["place"] = "http://old.example:8610";
  phone->kept->data = his.SerializedProfileData();
  answer(), answer();
  ASSERT_TRUE(platform::visibleAlert());
  platform::visibleAlert()->Press(1);
  for (int i = 0; i < 5; ++i) pass();
  EXPECT_TRUE(saves->ShouldShowConflictPopup()) << "a new phone must ask which account counts";
}

// The saved game belongs to this player's account. Only the server's address in it is out of date.
TEST_F(CloudSave, UpdatesTheServersAddressWithoutAQuestion) {
  CloudProfile mine = CreateCloudProfile(*game->platform.users.CurrentUser());
  mine.ProfileData["place"] = "http://old.example:8610";
  phone->kept->data = mine.SerializedProfileData();
  for (int i = 0; i < 3; ++i) save(), answer();
  EXPECT_FALSE(platform::visibleAlert());
  EXPECT_TRUE(saves->IsLoginSaved());
  EXPECT_EQ(phone->kept->data.find("old.example"), std::string::npos);
}
}  // namespace
