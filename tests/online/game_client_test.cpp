// Tests the game server's client: requests, lost or damaged answers, and the lists of hunts and letters.
#include <random>

#include "../engine/world.h"
#include "../folder.h"
#include "core/root/binder.h"
#include "engine/content/resources.h"
#include "online/game/event_list.h"
#include "online/game/inbox.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"

namespace online {
namespace {
HttpResponse answerWith(std::string packets) {
  return {.status = 200,
          .headers = {{"Content-Type", std::string(packetContentType)}},
          .body = std::move(packets)};
}
HttpResponse refusal(ErrorCode code) { return answerWith(writePacket(packets::ErrorMessage, {"no", code})); }

struct GameClient : testing::Test, World {
  struct Asked {
    HttpRequest request;
    Reply reply;
    std::string_view header(std::string_view name) const {
      const auto found =
          std::ranges::find(request.headers, name, [](auto& h) { return std::string_view(h.first); });
      return found == request.headers.end() ? "" : std::string_view(found->second);
    }
  };
  std::vector<Asked> asked;
  ConnectionConfig connection = connectionWithNewKeys("http://server");
  Transport transport{[this](const HttpRequest& request, const Reply& reply) {
    asked.push_back({request, reply});
  }};
  backend::TrivaneManager& platform = make<backend::TrivaneManager>();
  RequestManager& client = make<RequestManager>(transport, connection, platform.users);

  ~GameClient() override { platform::networkState().SetNetworkState(platform::NetworkState::Status::Online); }
  void pass(int count = 1, double seconds = 0.1) {
    while (count-- > 0) {
      transport.update();
      frames(1, seconds);
    }
  }
  std::string path(size_t i) const { return asked.at(i).request.address.substr(connection.address.size()); }
};

TEST_F(GameClient, SignsItsRequests) {
  const auto time = client.Send(requests::GetTime{});
  client.Send(requests::CraftMaterial{.MonsterId = "dino", .MaterialTier = "Rare", .Craft = false});
  ASSERT_EQ(asked.size(), 2u);

  EXPECT_EQ(asked[0].request.address, "http://server/zqt/time");
  EXPECT_EQ(asked[0].request.method, "GET");
  const std::string nonce(asked[0].header("nonce"));
  EXPECT_EQ(nonce.size(), 64u);
  EXPECT_EQ(asked[0].header("rhash"), connection.get.sign("http://server/zqt/time" + nonce));
  EXPECT_EQ(asked[0].header("transaction-id"), "");

  const std::string& body = asked[1].request.body;
  EXPECT_TRUE(body.starts_with(R"({"d":"dino","r":"Rare","c":false,"nonce":")")) << body;
  EXPECT_EQ(asked[1].header("nonce"), "");
  EXPECT_EQ(asked[1].header("rhash"), connection.post.sign(body));
  EXPECT_TRUE(asked[1].header("transaction-id").ends_with("_0"));

  asked[0].reply(answerWith(toMessagePack(int64_t{1'798'000'000})));
  pass();
  EXPECT_TRUE(time.IsSuccessful());
  EXPECT_EQ(time.Data(), 1'798'000'000);
}

struct Find {
  static constexpr Endpoint endpoint{"GET", "/zqt/time"};
  FreeText name;
  int page = 1;
  FIELDS(name, page)
};
TEST_F(GameClient, PutsTheArgumentsOfAGetRequestIntoItsUrl) {
  client.Send(Find{"a&b c"}, {.IgnoreTimeout = true, .OverrideServerURL = "http://other"});
  const std::string address = "http://other/zqt/time?name=a%26b%20c&page=1";
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].request.address, address);
  EXPECT_EQ(asked[0].header("rhash"), connection.get.sign(address + std::string(asked[0].header("nonce"))));
}

TEST_F(GameClient, RequestsWithoutErrorHandlingFailAtOnce) {
  const auto quiet = client.Send(requests::MarkMessageRead{"a"}, {.BypassAllErrorHandling = true});
  const auto waiting = client.Send(requests::MarkMessageRead{"b"});
  client.ClearRequestQueue();
  EXPECT_TRUE(waiting.IsComplete() && !waiting.IsSuccessful());
  asked.at(0).reply({.error = "lost"});
  pass(2);
  EXPECT_TRUE(quiet.IsComplete() && !quiet.IsSuccessful());
  EXPECT_TRUE(client.idle());
  EXPECT_FALSE(serverErrorPopup().IsOpen());

  int own = 0;
  client.ErrorConsumers[ErrorCode::TimeOut] = [&](auto&) { ++own; };
  client.HandleResponseErrors({"", ErrorCode::TimeOut});
  client.HandleResponseErrors({"", ErrorCode::CloudUnknownID1});
  EXPECT_EQ(own, 1);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  client.HandleResponseErrors({"no", ErrorCode::Unknown});
  EXPECT_TRUE(serverErrorPopup().IsOpen() && serverErrorPause().on());
  serverErrorPopup().Retry();
  pass(2);
  EXPECT_FALSE(serverErrorPause().on());
}

TEST_F(GameClient, SendsFourRequestsAtATimeAndThoseOfOnePathInOrder) {
  for (const char* monster : {"a", "b"}) client.Send(requests::LevelMonster{monster});
  client.Send(requests::RefreshInbox{});
  client.Send(requests::GetTime{});
  client.Send(requests::RefreshMissions{});
  client.Send(requests::RefreshIVIState{});
  ASSERT_EQ(asked.size(), 4u);
  EXPECT_EQ(path(1), "/zqt/inbox/refresh") << "the second monster must wait for the first";
  EXPECT_TRUE(client.IsInFlight<requests::LevelMonster>());

  asked[1].reply(answerWith(""));
  pass(2);
  ASSERT_EQ(asked.size(), 5u);
  EXPECT_EQ(path(4), "/zqt/ivi/refresh");
  asked[0].reply(answerWith(writePacket(packets::LevelMonster, {.Successful = true})));
  pass(2);
  ASSERT_EQ(asked.size(), 6u);
  EXPECT_EQ(path(5), "/zqt/monster/level");
}

// An answer from before a purchase does not contain the goods. Applying it would take them away again.
TEST_F(GameClient, ResendsAQueryIfATransactionWasAnsweredBefore) {
  const auto letters = client.Send(requests::RefreshInbox{});
  client.Send(requests::LevelMonster{"a"});
  asked.at(1).reply(answerWith(writePacket(packets::LevelMonster, {.Successful = true})));
  pass(2);
  int told = 0;
  const auto news = client.News.RefreshInbox.connect([&](auto&) { ++told; });
  const std::string inbox = writePacket(packets::RefreshInbox, {});
  asked.at(0).reply(answerWith(inbox));
  pass(2);
  EXPECT_EQ(told, 0);
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(path(2), path(0));
  EXPECT_NE(asked[2].header("nonce"), asked[0].header("nonce"));
  asked[2].reply(answerWith(inbox));
  pass(2);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(letters.IsSuccessful());
}

// A save holds the whole profile. So transactions before it must be answered first, and later ones must wait
// for it.
TEST_F(GameClient, SendsNoOtherTransactionDuringASave) {
  client.Send(requests::LevelMonster{"a"});
  client.Send(requests::Save{});
  client.Send(requests::CraftMaterial{});
  // GetTime does not need the player's session, so it is sent before the waiting requests.
  client.Send(requests::GetTime{});
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(path(1), "/zqt/time");
  asked[0].reply(answerWith(writePacket(packets::LevelMonster, {.Successful = true})));
  pass(2);
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(path(2), requests::Save::endpoint.path);
  asked[2].reply(answerWith(writePacket(packets::SaveRequest, {true})));
  pass(2);
  ASSERT_EQ(asked.size(), 4u);
  EXPECT_EQ(path(3), requests::CraftMaterial::endpoint.path);
}

// Checks for each kind of answer whether it ends the request, and whether the player sees an error popup.
TEST_F(GameClient, AcceptsOnlyCompleteAnswers) {
  const std::string saved = writePacket(packets::SaveRequest, {true});
  const auto json = [](std::string body, int status = 200) {
    return HttpResponse{
        .status = status, .headers = {{"Content-Type", "application/json"}}, .body = std::move(body)};
  };
  struct Case {
    const char* what;
    HttpResponse response;
    bool complete, successful;
    // The HTTP status of an error for which the popup offers no retry, or 0 for all other answers.
    int64_t shownCode = 0;
  };
  const Case cases[] = {
      {"yes", answerWith(saved), true, true},
      {"yes, and two stray bytes", answerWith(saved + "ab"), true, true},
      {"a refusal beside it",
       answerWith(saved + writePacket(packets::ErrorMessage, {"", ErrorCode::Unknown})), false, false},
      {"no, without an error", answerWith(writePacket(packets::SaveRequest, {false})), true, false},
      {"another mode's profile", refusal(ErrorCode::SaveDataForIncorrectMode), true, false},
      {"an unknown code", refusal(static_cast<ErrorCode>(99)), false, false},
      {"nothing", answerWith(""), false, false},
      {"half a packet", answerWith(saved.substr(0, saved.size() - 1)), false, false},
      {"a packet shorter than its frame", answerWith(std::string("\x98\x02\x00", 3)), false, false},
      {"a wrong record", answerWith(writePacket(packets::SaveRequest.header, "\xA1x")), false, false},
      {"an error without a code", json(R"({"error":{"message":"no"}})"), false, false},
      {"a page in between", json("<html>log in first</html>"), false, false},
      {"a broken server", json("", 500), false, false, 500},
  };
  for (const auto& [what, response, complete, successful, shownCode] : cases) {
    SCOPED_TRACE(what);
    asked.clear();
    const auto save = client.Send(requests::Save{});
    ASSERT_EQ(asked.size(), 1u);
    asked[0].reply(response);
    pass(2);
    EXPECT_EQ(save.IsComplete(), complete);
    EXPECT_EQ(save.IsSuccessful(), successful);
    EXPECT_EQ(serverErrorPopup().IsOpen(), !complete);
    EXPECT_EQ(serverErrorPause().on(), !complete);
    if (!complete) {
      EXPECT_EQ(serverErrorPopup().isRetryable(), shownCode == 0);
      serverErrorPopup().Retry();
      pass(3);
      ASSERT_EQ(asked.size(), 2u);
      EXPECT_TRUE(busyOverlay().on());
      asked[1].reply(answerWith(saved));
      pass(2);
    }
    EXPECT_EQ(save.IsComplete(), true);
    EXPECT_TRUE(client.idle());
    EXPECT_FALSE(serverErrorPause().on() || busyOverlay().on());
  }
}

TEST_F(GameClient, EndsARequestAfterItsSecondRefusal) {
  const auto save = client.Send(requests::Save{});
  asked[0].reply(refusal(ErrorCode::Unknown));
  pass(2);
  serverErrorPopup().Retry();
  pass(2);
  asked.at(1).reply(refusal(ErrorCode::Unknown));
  pass(2);
  EXPECT_TRUE(save.IsComplete());
  EXPECT_FALSE(save.IsSuccessful());
  EXPECT_FALSE(serverErrorPopup().IsOpen() || serverErrorPause().on() || busyOverlay().on());
}

TEST_F(GameClient, WaitsLongerBeforeEachRetry) {
  client.Send(requests::MarkMessageRead{"letter"});
  for (const int seconds : {0, 2, 4, 8, 16, 30, 30}) {
    const size_t before = asked.size();
    asked.back().reply({.status = 200, .body = "<html>log in first</html>"});
    pass(2);
    ASSERT_TRUE(serverErrorPopup().IsOpen() && serverErrorPopup().isRetryable()) << seconds;
    serverErrorPopup().Retry();
    pass(std::max(0, 10 * seconds - 3));
    EXPECT_TRUE(seconds == 0 || asked.size() == before) << seconds;
    pass(6);
    ASSERT_EQ(asked.size(), before + 1) << seconds;
  }
  App::Binder::EventBus.OnBeginHardReset();
  EXPECT_TRUE(client.idle()) << "a hard reset must end the request, although it is open again";
}

TEST_F(GameClient, ResendsOnlyTheFailedRequest) {
  client.Send(requests::RefreshInbox{});  // this request is never answered
  const auto lost = client.Send(requests::LevelMonster{"dino"});
  asked.back().reply({.error = "lost"});
  pass(2);
  ASSERT_TRUE(serverErrorPopup().IsOpen());
  asked.clear();
  serverErrorPopup().Retry();
  pass(3);
  ASSERT_EQ(asked.size(), 1u);
  asked[0].reply(answerWith(writePacket(packets::LevelMonster, {.Successful = true})));
  pass(2);
  EXPECT_TRUE(lost.IsSuccessful());
}

// The last save must be sent despite open requests and error messages, which nobody can answer in the
// background.
TEST_F(GameClient, SendsWaitingRequestsWhenTheAppGoesToTheBackground) {
  client.Send(requests::FetchEventData{});  // this request is never answered
  const auto save = client.Send(requests::Save{});
  ASSERT_EQ(asked.size(), 1u);
  application().paused(true);
  pass();
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(path(1), requests::Save::endpoint.path);
  asked[1].reply({.status = 500});
  pass(50);
  ASSERT_TRUE(serverErrorPopup().IsOpen());
  application().paused(true);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  ASSERT_EQ(asked.size(), 3u);
  asked[2].reply(answerWith(writePacket(packets::SaveRequest, {true})));
  pass(2);
  EXPECT_TRUE(save.IsSuccessful());
}

TEST_F(GameClient, CanGiveUpAFailedSave) {
  const auto save = client.Send(requests::Save{});
  asked[0].reply({.status = 500});
  pass(50);
  client.failRequestsOfType<requests::Save>();
  EXPECT_TRUE(save.IsComplete());
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  pass(100);
  EXPECT_EQ(asked.size(), 1u);
}

// An error message pauses the game, so some requests are first sent again by themselves after a time-out.
TEST_F(GameClient, ResendsARequestAfterATimeOutBeforeItShowsAnError) {
  client.isFighting = [] { return true; };
  const auto levelled = client.Send(requests::LevelMonster{"dino"});
  const std::string transaction(asked[0].header("transaction-id"));
  for (size_t timeOuts = 1; timeOuts <= 4; ++timeOuts) {
    asked.back().reply(refusal(ErrorCode::TimeOut));
    pass(100);
    ASSERT_EQ(asked.size(), timeOuts + 1);
    EXPECT_FALSE(serverErrorPopup().IsOpen() || serverErrorPause().on());
    EXPECT_EQ(busyOverlay().on(), timeOuts == 4) << "the first retries must not disturb a fight";
  }
  EXPECT_EQ(asked.back().header("transaction-id"), transaction);
  asked.back().reply(refusal(ErrorCode::TimeOut));
  pass(2);
  EXPECT_TRUE(serverErrorPopup().IsOpen()) << "after four retries, the player must see an error";
  serverErrorPopup().Retry();
  pass(170);
  asked.back().reply(answerWith(writePacket(packets::LevelMonster, {.Successful = true})));
  pass(2);
  EXPECT_TRUE(levelled.IsSuccessful());
}

TEST_F(GameClient, LogsInAgainWhenTheSessionHasEnded) {
  int logins = 0;
  client.LogInAgain = [&] {
    const AsyncOperation<> login;
    login.Complete(++logins > 0);
    return login;
  };
  const auto read = client.Send(requests::MarkMessageRead{"letter"});
  for (int ended = 1; ended <= 2; ++ended) {
    asked.back().reply(refusal(ErrorCode::InvalidSession));
    pass(2);
    ASSERT_TRUE(serverErrorPopup().IsOpen() && serverErrorPopup().isRetryable());
    EXPECT_EQ(logins, ended - 1);
    serverErrorPopup().Retry();
    pass(25);
    ASSERT_EQ(asked.size(), ended + 1u);
    EXPECT_EQ(logins, ended);
  }
  EXPECT_EQ(asked[0].header("transaction-id"), asked[1].header("transaction-id"));
  asked.back().reply(answerWith(""));
  pass(2);
  EXPECT_TRUE(read.IsSuccessful());
}

TEST_F(GameClient, GivesUpFailedAndWaitingRequestsAtAHardReset) {
  const auto failed = client.Send(requests::LevelMonster{"a"}),
             waiting = client.Send(requests::LevelMonster{"b"});
  const auto underWay = client.Send(requests::MarkMessageRead{"letter"});
  asked[0].reply({.status = 500});
  pass(2);
  ASSERT_TRUE(serverErrorPopup().IsOpen());
  EXPECT_FALSE(serverErrorPopup().isRetryable());
  serverErrorPopup().Close();
  App::Binder::EventBus.OnBeginHardReset();
  EXPECT_TRUE(failed.IsComplete() && waiting.IsComplete());
  EXPECT_FALSE(failed.IsSuccessful() || waiting.IsSuccessful());
  EXPECT_FALSE(serverErrorPause().on() || busyOverlay().on());
  asked[1].reply(answerWith(""));
  pass(2);
  EXPECT_TRUE(underWay.IsSuccessful());
  EXPECT_EQ(asked.size(), 2u);
}

TEST_F(GameClient, SendsNothingWithoutANetwork) {
  platform::networkState().SetNetworkState(platform::NetworkState::Status::Offline);
  const auto read = client.Send(requests::MarkMessageRead{"letter"});
  pass(2);
  EXPECT_TRUE(asked.empty());
  EXPECT_TRUE(serverErrorPopup().IsOpen() && serverErrorPopup().isRetryable());
  platform::networkState().SetNetworkState(platform::NetworkState::Status::Online);
  pass(3);
  EXPECT_TRUE(serverErrorPopup().IsOpen()) << "the error stays until the player has closed it";
  serverErrorPopup().Retry();
  pass(2);
  asked.at(0).reply(answerWith(""));
  pass(2);
  EXPECT_TRUE(read.IsSuccessful());
}

// Requests can arrive twice or damaged, and answers can get lost. Each request must still count exactly once.
TEST_F(GameClient, CompletesAllRequestsOverABadNetwork) {
  std::mt19937 random(7);
  const auto chance = [&](int percent) { return int(random() % 100) < percent; };
  const auto garble = [&](std::string& text, size_t end) {
    if (!text.empty()) text[random() % std::min(end, text.size())] ^= 1 << random() % 8;
  };
  // The server's answers, by transaction ID.
  std::map<std::string, std::string> answered;
  std::map<std::string, int> applied;  // how often the server has raised the level of each monster
  const auto serve = [&](const Asked& one) {
    if (one.header("rhash") != connection.post.sign(one.request.body)) return HttpResponse{.status = 400};
    const std::string transaction(one.header("transaction-id"));
    if (!answered.contains(transaction)) {
      const auto level = fromJson<requests::LevelMonster>(readJson(one.request.body));
      ++applied[level.MonsterId];
      answered[transaction] = writePacket(packets::LevelMonster, {true, {{.RewardID = level.MonsterId}}}) +
                              writePacket(packets::PendingRewards, {.Successful = true});
    }
    return answerWith(answered[transaction]);
  };
  int told = 0;
  const auto hold = client.News.PendingRewards.connect([&](auto&) { ++told; });

  constexpr int count = 1000;
  std::vector<AsyncOperation<RewardResponseData>> sent;
  // Answers that are still on their way, each with the number of frames until it arrives.
  std::vector<std::pair<int, std::function<void()>>> delayed;
  int frame = 0;
  for (; frame < 100'000 && (int(sent.size()) < count || !client.idle()); ++frame) {
    if (int(sent.size()) < count && chance(50))
      sent.push_back(client.Send(requests::LevelMonster{std::to_string(sent.size())}));
    for (Asked& one : std::exchange(asked, {})) {
      if (chance(5)) garble(one.request.body, 1000);
      HttpResponse response = serve(one);
      if (chance(10)) serve(one);
      // Damage only one of the first 3 bytes: answers are not signed, so the client might not notice damage
      // farther back.
      if (chance(5)) garble(response.body, 3);
      if (chance(5)) response.body.resize(random() % (response.body.size() + 1));
      if (chance(5)) response.status = 500;
      if (chance(10)) response = {.error = "lost"};
      delayed.emplace_back(random() % 3, [reply = one.reply, response] {
        reply(response);
        reply(response);
      });
    }
    std::erase_if(delayed, [](auto& one) {
      if (one.first-- > 0) return false;
      one.second();
      return true;
    });
    if (serverErrorPopup().IsOpen()) serverErrorPopup().Retry();
    pass(1, 1);
  }
  ASSERT_EQ(int(sent.size()), count);
  for (int i = 0; i < count; ++i) {
    ASSERT_TRUE(sent[i].IsSuccessful()) << i;
    ASSERT_EQ(applied[std::to_string(i)], 1) << i;
  }
  EXPECT_GE(told, count);
  EXPECT_FALSE(serverErrorPopup().IsOpen() || serverErrorPause().on() || busyOverlay().on());
}

struct HuntLists : GameClient {
  struct ServerTime : ServerClock {
    const Clock& device;
    explicit ServerTime(const Clock& clock) : device(clock) {}
    void requestServerTime() override { applyServerTime(1000); }
    const Clock& localClock() const override { return device; }
  } time{clock};
  EventListModel events{client.News, time, platform.users};
  int changes = 0;
  Subscription onChange = events.OnChanged.connect([this] { ++changes; });

  HuntLists() { time.Synchronise(); }
  static BossHuntEventData hunt(int id, int start, int end) {
    BossHuntEventData hunt;
    hunt.EventID = id, hunt.StartTime = start, hunt.EndTime = end, hunt.EventType = EventType::BossHunt;
    return hunt;
  }
  void announce(std::vector<BossHuntEventData> hunts) { client.News.Events({std::move(hunts)}); }
  static int idOf(const EventListModel::Hunt& event) { return event ? event->Data.EventID : 0; }
};

TEST_F(HuntLists, KnowWhichHuntRunsAndWhichComesNext) {
  EXPECT_EQ(events.GetActiveEvent(), nullptr);
  auto other = hunt(9, 900, 1100);
  other.EventType = EventType::Invalid;
  announce({other, hunt(1, 1300, 2000), hunt(2, 1100, 1200), hunt(3, 1100, 1150), hunt(4, 1000, 1010),
            hunt(5, 900, 1010), hunt(6, 0, 0), hunt(7, 900, 1000)});
  EXPECT_EQ(events.Events().size(), 7u);
  EXPECT_EQ(idOf(events.GetActiveEvent()), 4);
  EXPECT_EQ(idOf(events.GetNextValidEvent()), 2);
  EXPECT_EQ(idOf(events.GetEventFinishingNext()), 4);
  clock.utc += 50;
  EXPECT_EQ(events.GetActiveEvent(), nullptr);
  EXPECT_EQ(events.GetNextValidEvent()->StartTime->SecondsRemaining(), 50);
}

TEST_F(HuntLists, KeepThePlayersStateUntilTheNextList) {
  announce({hunt(1, 900, 1010), hunt(2, 900, 990)});
  EventUserStateData state{.EventID = 2, .State = EventParticipationState::Participated};
  state.RawRewards.RewardTiers = {{11, 50, "few"}, {1, 1, "many"}, {2, 10, "some"}};
  state.PendingRewards.MilestoneRewards = {{"hash", 3, {}}};
  state.BuffState = {.MilestoneBuffs = {{"a"}}, .VendorBuffs = {{"b"}}};
  client.News.EventUserState(
      {{.EventID = 1, .State = EventParticipationState::Participated}, state, {.EventID = 8}});
  ASSERT_EQ(events.EventsToCollect().size(), 1u);
  const auto ended = events.EventsToCollect()[0];
  EXPECT_EQ(idOf(ended), 2);
  EXPECT_EQ(ended->rewardFor(10)->RewardId, "some");
  EXPECT_EQ(ended->GetTopReward(), "many");
  EXPECT_EQ(ended->rewardFor(51), nullptr);
  EXPECT_EQ(ended->milestone("hash")->Milestone, 3);
  EXPECT_EQ(ended->milestone("Hash"), nullptr);
  ASSERT_EQ(ended->allBuffs().size(), 2u);
  EXPECT_EQ(ended->allBuffs()[1].BuffID, "b");

  client.News.EventMetaData({{2, 70}});
  client.News.EventProgressEventID(2);
  EXPECT_EQ(ended->ParticipantCount, 70);
  EXPECT_EQ(changes, 4);
  announce({hunt(2, 900, 990)});
  EXPECT_TRUE(events.EventsToCollect().empty());
  EXPECT_EQ(events.GetEvent(2)->ParticipantCount, 0);
  EXPECT_EQ(events.CurrentBossHuntID(), 2);
}

TEST_F(GameClient, InboxKeepsItsOffersIfNoneAreSent) {
  InboxModel inbox(client.News);
  const auto refresh = [&](size_t letters, std::optional<std::vector<OfferMessageData>> offers) {
    client.News.RefreshInbox({std::vector<UserMessageData>(letters), {}, {}, std::move(offers)});
  };
  OfferMessageData offer;
  offer.DisplayConditions = R"([["MonsterOwned","dino"],["monsterOwned","x"]])";
  refresh(3, {{offer}});
  refresh(2, {});
  EXPECT_EQ(inbox.UserInbox().size(), 2u);
  ASSERT_EQ(inbox.OfferInbox().size(), 1u);
  const auto conditions = DisplayConditions(inbox.OfferInbox()[0]);
  ASSERT_EQ(conditions.size(), 2u);
  EXPECT_EQ(conditions[0].Type, OfferConditionData::ConditionType::MonsterOwned);
  EXPECT_EQ(conditions[0].ConditionData, "dino");
  EXPECT_EQ(conditions[1].Type, OfferConditionData::ConditionType::Unknown);
  for (const char* broken : {"[[1,2]]", "[[\"MonsterOwned\"]]", "{}", "[", ""}) {
    offer.DisplayConditions = broken;
    EXPECT_TRUE(DisplayConditions(offer).empty());
  }
  refresh(0, std::vector<OfferMessageData>());
  EXPECT_TRUE(inbox.OfferInbox().empty());
}

TEST_F(GameClient, InboxRemembersWhichLettersWereSeen) {
  const TestHome folder;
  const auto letter = [](const char* guid, UserMessageType type = UserMessageType::Unknown) {
    UserMessageData letter;
    letter.GUID = guid, letter.MessageType = type;
    return letter;
  };
  const auto deliver = [&](std::vector<UserMessageData> letters) {
    client.News.RefreshInbox({std::move(letters), {}, {}, {}});
  };
  InboxModel inbox(client.News);
  deliver({letter("a"), letter("b", UserMessageType::Gift)});
  EXPECT_EQ(inbox.GetNewMessageCount(), 2);
  inbox.MarkAllMessagesAsSeen();
  EXPECT_EQ(inbox.GetNewMessageCount(), 0);
  EXPECT_EQ(inbox.GetNumMessagesToInteractWith(), 1) << "the gift must still be claimed";

  InboxModel later(client.News);
  later.MarkAllMessagesAsSeen();
  deliver({letter("a"), letter("c")});
  EXPECT_TRUE(later.IsMessageSeen("a"));
  EXPECT_FALSE(later.IsMessageSeen("c"));
  EXPECT_EQ(later.GetNewMessageCount(), 1);
}

TEST_F(GameClient, InboxForgetsTheOffersOfThePreviousAccount) {
  const TestHome folder;
  InboxModel inbox(client.News);
  client.News.RefreshInbox({.OfferInbox = std::vector<OfferMessageData>(1)});
  inbox.clearMessages();
  EXPECT_TRUE(inbox.OfferInbox().empty());
}
}  // namespace
}  // namespace online
