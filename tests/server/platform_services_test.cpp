// Tests services of the backend platform, such as scores, polls and files, with the game's own clients.
#include "online/account_store.h"
#include "online/platform/blob_service.h"
#include "online/platform/cloud_save_service.h"
#include "online/platform/leaderboard_service.h"
#include "online/platform/limited_time_event_service.h"
#include "online/platform/poll_service.h"
#include "online/platform/user_login_task_machine_factory.h"
#include "online/platform/user_state_service.h"
#include "platform/storage/key_value_storage.h"
#include "returning_player.h"

namespace {
using namespace backend;

struct BackendServices : ReturningPlayer {
  TrivaneManager& platform() { return game->platform; }
  int64_t account() { return platform().users.CurrentUser()->TrivaneID; }
  template <class T>
  const T& resultOf(online::AsyncOperation<T> operation) {
    // Keep all operations: this function returns references to their results.
    static std::vector<online::AsyncOperation<T>> all;
    all.push_back(operation);
    waitFor([&] { return operation.IsComplete(); });
    return operation.Data();
  }
  template <class T>
  bool succeeds(online::AsyncOperation<T> operation) {
    waitFor([&] { return operation.IsComplete(); });
    return operation.IsSuccessful();
  }
  int asked(const std::string& path) {
    int count = 0;
    for (size_t at = log.find(path + " "); at != log.npos; at = log.find(path + " ", at + 1)) ++count;
    return count;
  }
  // Logs in with the account `to`, as when the player changes to another account. Without `to`, creates a new
  // account.
  void changePlayer(std::optional<User> to = {}) {
    if (!to) to = resultOf(platform().users.CreateAnonymousUser()).User;
    online::SaveTrivaneUserToDisk(game->AppKey, *to);
    EXPECT_TRUE(succeeds(game->TrivaneLogin()));
    EXPECT_EQ(account(), to->TrivaneID);
  }
  void setOffline(bool off) {
    sendToServer =
        off ? SendFunction([](const HttpRequest&, const online::Reply& reply) { reply({.error = "no way"}); })
            : sendWithoutLosses();
  }
};

TEST_F(BackendServices, KeepTheBestScoreOfEachPlayer) {
  LeaderboardService boards(platform());
  const User first = *platform().users.CurrentUser();
  EXPECT_TRUE(resultOf(boards.Submit(5'000'000'000, "floors", {}, "dino")).IsHighScore);
  EXPECT_FALSE(resultOf(boards.Submit(7, "floors")).IsHighScore);
  changePlayer();
  const auto second = resultOf(boards.Submit(90, "floors"));
  EXPECT_EQ(second.Rank, 2);
  EXPECT_EQ(second.Score, 90);

  const auto rows = resultOf(boards.GetScores({.LeaderboardName = "floors", .WithScoreMeta = true})).Scores;
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].UserId, first.TrivaneID);
  EXPECT_EQ(rows[0].Score, 5'000'000'000);
  EXPECT_EQ(rows[0].ScoreMetadata, "dino");
  EXPECT_EQ(ScoreUtility::Sort(rows, false)[0].Score, 90);
  EXPECT_EQ(resultOf(boards.GetScores({ScoreRequestType::User, "floors"})).Scores.at(0).UserId, account());

  using Older = Deprecated::V1::LeaderboardService;
  Older older(platform());
  EXPECT_EQ(resultOf(older.PostScore(95, "floors")).Submissions.at(0).HighestScore, 95);
  EXPECT_EQ(
      resultOf(older.RequestLeaderboard(Older::ScoreRequestType::TopScores, "floors", 1)).Scores.at(0).Rank,
      1);
  EXPECT_EQ(resultOf(older.RequestLeaderboardRanks({2}, "floors")).Scores.at(0).Score, 95);

  const int before = asked("/leaderboard/v1/score/submit");
  EXPECT_FALSE(succeeds(boards.Submit(1, "")));
  EXPECT_EQ(asked("/leaderboard/v1/score/submit"), before) << "without a leaderboard, no request may be sent";
  EXPECT_FALSE(succeeds(boards.Submit(1, "", 9999)));
  EXPECT_EQ(resultOf(older.PostScore(1, std::string(200, 'x'))).Error.TrivaneError,
            Error::LeaderboardInvalid);
  setOffline(true);
  const auto lost = older.RequestLeaderboard(Older::ScoreRequestType::All, "floors", 1);
  EXPECT_FALSE(succeeds(lost));
  EXPECT_NE(lost.Data().Error.TrivaneError, Error::None);
}

// On Saturday, the server must send prices that last until the end of Sunday: the game seldom asks for new
// ones.
TEST_F(BackendServices, SendWeekendPricesThatLastUntilSunday) {
  constexpr int64_t day = 86400, saturday = 6;
  while ((int64_t(utc) / day + 4) % 7 != saturday) utc += day;
  clock.utc = utc;
  begin();
  MessagingService messages(platform());
  ASSERT_TRUE(succeeds(messages.RefreshMessages("android")));
  EXPECT_EQ(messages.AllMessages().at(0).ExpiryTime, (int64_t(utc) / day + 2) * day);
}

TEST_F(BackendServices, FetchLimitedTimeEventsAgainOnlyWhenTheyChange) {
  auto hunts = [this] { return game->events.Events(); };
  ASSERT_FALSE(hunts().empty());
  while (!game->events.GetActiveEvent()) {
    utc += 86400, clock.utc = utc;
    begin();
  }
  const int id = game->events.GetActiveEvent()->Data.EventID;
  std::optional<LimitedTimeEventService> events(platform());
  const auto fetched = resultOf(events->RefreshEvents({id, id, 9999}));
  ASSERT_EQ(fetched.size(), 1u);
  EXPECT_EQ(fetched[0].Type, LimitedTimeEvent::LTEType::UserEvent);
  EXPECT_FALSE(fetched[0].Rewards.empty());

  events.emplace(platform());  // the game creates a new service when it starts again
  EXPECT_EQ(events->CurrentEvents().at(id).GenerateDataTree(), fetched[0].GenerateDataTree());
  EXPECT_EQ(resultOf(events->RefreshEvents({id})).size(), 1u);
  EXPECT_EQ(asked("/event/v1/hashes/valid"), 1);
  EXPECT_EQ(asked("/event/v1/ids/get"), 1) << "unchanged events must not be fetched again";

  EXPECT_EQ(resultOf(events->GetRankedRewardData(fetched[0])).Error.TrivaneError, Error::RewardNotValid);
  EXPECT_TRUE(succeeds(events->SubmitScoreForEvent(fetched[0], 12)));
  utc = double(fetched[0].EndTime) + 60, clock.utc = utc;
  EXPECT_EQ(resultOf(events->SubmitScoreForEvent(fetched[0], 13)).Error.TrivaneError, Error::EventNotFound);
  const auto reward = resultOf(events->GetRankedRewardData(fetched[0]));
  EXPECT_EQ(reward.Score, 12);
  EXPECT_EQ(reward.Reward.Items.size(), 1u);

  EXPECT_TRUE(events->PurgeAllExpiredEvents(1));
  EXPECT_EQ(events->CurrentEvents().size(), 1u) << "an event must be kept for a day after its end";
  changePlayer();
  EXPECT_TRUE(events->CurrentEvents().empty());
  EXPECT_TRUE(LimitedTimeEventService(platform()).CurrentEvents().empty());
}

TEST_F(BackendServices, CountOnlyEachPlayersLastVoteInAPoll) {
  PollService service(platform());
  // Two requests at the same time: each must get a list of its own.
  const auto all = service.GetAll(), again = service.GetAll();
  ASSERT_TRUE(succeeds(all) && succeeds(again));
  ASSERT_EQ(all.Data().size(), 1u);
  EXPECT_EQ(again.Data().size(), 1u);
  const Poll poll = all.Data()[0];
  const std::string question = poll.Questions.at(0).Name;
  EXPECT_FALSE(poll.CompletionDate);
  EXPECT_EQ(ResonsesString({.Responses = {"a", "b,"}}), "a, b");
  EXPECT_TRUE(succeeds(service.Vote(poll.Event.Id, {{question, 1}})));
  EXPECT_EQ(resultOf(service.Vote(poll.Event.Id, {{question, 2}})).at(0).Results, (std::vector{0, 0, 1, 0}));
  changePlayer();
  EXPECT_EQ(resultOf(service.GetUserResponse(poll.Event.Id)).at(0).Results, (std::vector{0, 0, 0, 0}));
  EXPECT_EQ(resultOf(service.GetResult(poll.Event.Id)).at(0).Results, (std::vector{0, 0, 1, 0}));
  EXPECT_FALSE(succeeds(service.Vote(poll.Event.Id, {{question, 4}})));
  EXPECT_FALSE(succeeds(service.Vote(poll.Event.Id - 1, {{question, 0}})))
      << "a closed poll must refuse votes";
}

TEST_F(BackendServices, SynchroniseAnAccountsStateBetweenDevices) {
  using Choice = PrivateUserStateService::ResolveChoice;
  PrivateUserStateService state(platform());
  state.SetUserStateData("hat", "red");
  state.ForceLocalWriteWithConfirmedSync();  // marks the state as sent, although the server does not have it
  EXPECT_EQ(resultOf(state.Synchronise()).State, SyncState::ConflictedLocal);
  EXPECT_FALSE(succeeds(state.Resolve(Choice::Server))) << "the server has no state that could be restored";
  EXPECT_TRUE(succeeds(state.Resolve(Choice::Client)));
  state.SetUserStateData("hat", "red");
  EXPECT_TRUE(resultOf(state.Synchronise()).Success);
  EXPECT_TRUE(state.AllDataRevisionsSynced());
  EXPECT_FALSE(succeeds(state.Resolve(Choice::Server))) << "without a conflict there is nothing to resolve";
  EXPECT_EQ(*state.GetUserStateData("hat"), Json("red"));

  // Another device changes the state before this one does. Synchronising must then report a conflict.
  TestPlayer other{[this](const HttpRequest& request) { return ask(request); }, connection};
  other.secret = platform().users.CurrentUser()->PrimaryAuthService()->ID;
  other.logIn();
  const Json theirs = Json::Object{{"version", std::string_view(state.LocalDataKey())},
                                   {"data", Json::Object{{"hat", "blue"}}}};
  EXPECT_TRUE(other.platform("/user/state/update", Json::Object{{"state", theirs}}).find("state"));
  state.SetUserStateData("hat", "green");
  const auto conflict = resultOf(state.Synchronise());
  EXPECT_FALSE(conflict.Success);
  EXPECT_EQ(conflict.State, SyncState::ConflictedServer);
  EXPECT_EQ(*conflict.ServerData.find("hat"), Json("blue"));
  EXPECT_TRUE(succeeds(state.Resolve(Choice::Client)));
  EXPECT_EQ(state.CurrentSyncState(), SyncState::UpToDate);

  // Changes that could not be sent stay with their account, also after a restart.
  state.SetUserStateData("hat", "gold");
  setOffline(true);
  EXPECT_FALSE(succeeds(state.Synchronise()));
  EXPECT_FALSE(succeeds(state.Synchronise(true)));
  EXPECT_EQ(*state.GetUserStateData("hat"), Json("gold"));
  setOffline(false);
  const User mine = *platform().users.CurrentUser();
  changePlayer();
  EXPECT_TRUE(state.IsLocalUserStateEmpty());
  EXPECT_TRUE(succeeds(state.Synchronise()));
  EXPECT_TRUE(state.IsLocalUserStateEmpty());
  changePlayer(mine);
  EXPECT_EQ(*PrivateUserStateService(platform()).GetUserStateData("hat"), Json("gold"));
  EXPECT_TRUE(succeeds(state.Synchronise()));

  std::string record;
  CloudSaveService cloud(platform(), state);
  cloud.cloud = [&](const std::string& json) { record = json; };
  cloud.WriteToCloud();
  EXPECT_EQ(record.find(mine.PrimaryAuthService()->ID), record.npos)
      << "the record must not hold the account's secret";
  cloud.OnCloudDataConflicted("other", record);
  EXPECT_FALSE(cloud.ConflictedProfile());
  cloud.OnCloudDataConflicted("__PROFILE", record);
  ASSERT_TRUE(cloud.ConflictedProfile());
  EXPECT_EQ(*cloud.ConflictedProfile()->Data.find("hat"), Json("gold"));

  PublicUserStateService open(platform());
  EXPECT_TRUE(succeeds(open.SetCurrentUserState("hello")));
  EXPECT_EQ(resultOf(open.FetchStates({account(), 9999})).size(), 1u);
  EXPECT_EQ(open.GetCurrentUserState()->State, "hello");
  const int64_t author = account();
  platform().users.Logout();
  EXPECT_EQ(resultOf(open.FetchStates({author})).at(0).State, "hello") << "strangers may read it, too";
}

TEST_F(BackendServices, KeepTheFilesOfEachAccount) {
  BlobService service(platform());
  const int first = resultOf(service.GetNewBlob("film", {})).ID,
            second = resultOf(service.GetNewBlob("film", {})).ID;
  resultOf(service.GetNewBlob("sound", {}));
  EXPECT_EQ(resultOf(service.GetBlobs()).size(), 3u);
  EXPECT_TRUE(succeeds(service.DeleteBlobs("film", std::vector<int>())));
  EXPECT_EQ(resultOf(service.GetBlobs("film")).size(), 2u) << "an empty list must not delete all files";
  EXPECT_TRUE(succeeds(service.DeleteBlobs("film", {}, {second})));
  EXPECT_EQ(resultOf(service.GetBlobs("film")).at(0).ID, second);
  EXPECT_NE(first, second);
  changePlayer();
  EXPECT_TRUE(resultOf(service.GetBlobs()).empty());
  platform().users.Logout();
  EXPECT_FALSE(succeeds(service.GetBlobs()));
}

TEST_F(BackendServices, EachLoginFlowSucceedsOrReportsItsError) {
  UserOpCompleted end;
  const auto go = [&](LoginFlow flow) {
    struct Keep {
      static Routine<> result(LoginFlow flow, UserOpCompleted* end) { *end = co_await std::move(flow); }
    };
    run(Keep::result(std::move(flow), &end));
    return end.User.has_value();
  };
  const User stored = *platform().users.CurrentUser();
  EXPECT_TRUE(go(UserLoginTaskMachineFactory::CreateAutoLogin(platform(), stored)));
  EXPECT_EQ(account(), stored.TrivaneID);
  EXPECT_TRUE(go(UserLoginTaskMachineFactory::CreateAutoLoginNoReAuth(platform(), std::nullopt)));
  EXPECT_NE(account(), stored.TrivaneID);

  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateSimpleLogin(platform(), "google")))
      << "without an authentication service, the login must fail";
  platform().authentication.AddAuthServer("google", [](bool) {
    const online::AsyncOperation<std::string> token;
    token.Complete("token");
    return token;
  });
  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateSimpleLogin(platform(), "google")));
  EXPECT_EQ(end.Status.TrivaneError, Error::LoginFailed);
  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateAttach(platform(), "google")));
  EXPECT_EQ(end.Status.TrivaneError, Error::BindFailed);
  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateSignInWith(platform(), "google")));
  EXPECT_EQ(end.Status.TrivaneError, Error::UpgradeAccountFailed)
      << "an anonymous player must keep his account";
  platform().users.Logout();
  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateUpgrade(platform(), "google")));
  EXPECT_FALSE(go(UserLoginTaskMachineFactory::CreateSignInWith(platform(), "google")));
  EXPECT_EQ(end.Status.TrivaneError, Error::CreateAccountFailed);
}

TEST_F(BackendServices, SendNoOpenTransactionAfterAChangeOfAccount) {
  sendToServer = [this](const HttpRequest& request, const online::Reply& reply) {
    if (request.address.find("complete_floor") == request.address.npos)
      return testServer->answer(request, reply);
    reply({.error = "no way"});
  };
  const auto won = game->server.Send(online::requests::CompleteFloor{});
  pass(), pass();
  changePlayer();
  sendToServer = sendWithoutLosses();
  EXPECT_FALSE(succeeds(won));
  EXPECT_EQ(asked("/zqt/2/user/complete_floor"), 0);
  EXPECT_TRUE(succeeds(game->server.Send(online::requests::CompleteFloor{})));
}

TEST_F(BackendServices, ClearSavedValuesWhenTheAccountChanges) {
  auto& his = ::platform::storage();
  his.SetValue("badge", 1);
  begin();
  EXPECT_TRUE(his.Contains("badge")) << "the same player must keep his saved values";
  const auto letters = game->inbox.UserInbox().size();
  changePlayer();
  EXPECT_FALSE(his.Contains("badge"));
  EXPECT_TRUE(game->inbox.UserInbox().empty()) << letters;
  EXPECT_TRUE(game->events.Events().empty());
}
}  // namespace
