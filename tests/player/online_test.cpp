// Tests of the player's profile: when it is saved on the server, and how the server's answers change it.
#include "core/root/binder.h"
#include "data/economy/rewards.h"
#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "engine/content/resources.h"
#include "fight/commands/hunts.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/commands/save.h"
#include "player/events/shop_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/profile/save_service.h"
#include "player/profile/server_news.h"
#include "profile.h"

namespace GameLogic {
namespace {
using namespace online;

struct PlayerOnline : testing::Test, Profile {
  std::vector<std::string> asked;
  std::string answer = writePacket(packets::SaveRequest, {true});
  ConnectionConfig connection = connectionWithNewKeys("http://server");
  Transport transport{[this](const HttpRequest& request, const Reply& reply) {
    asked.push_back(request.body);
    reply({.status = 200, .headers = {{"Content-Type", std::string(packetContentType)}}, .body = answer});
  }};
  OnlineServiceManager& manager = OnlineServiceManager::create(scene.root(), transport, connection);
  SaveService& saves = make<SaveService>();

  PlayerOnline() {
    Binder::OnlineServiceManager = &manager;
    Binder::SaveService = &saves;
    Binder::FeatureLocker = std::make_shared<FeatureLocker>();
    make<ServerAnswers>();
    player().Saves = {"the last save"};
  }
  ~PlayerOnline() override { Binder::FeatureLocker = {}; }
  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.125) {
      transport.update();
      frames(1, 0.125);
    }
  }
};

TEST_F(PlayerOnline, ChangesAreSavedTogetherOnceSavingIsUnlocked) {
  saves.QueueSave();
  pass(10);
  EXPECT_EQ(asked.size(), 0u) << "nothing is saved before the first lessons are over";
  Binder::FeatureLocker->UnlockFeature(data::FeatureType::AutoSaving);
  pass(3);
  saves.QueueSave();
  pass(4);
  EXPECT_EQ(asked.size(), 0u);
  pass(2);
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].find("\"e\""), std::string::npos) << "a profile of the city names no event";
  const auto save = fromJson<requests::Save>(readJson(asked[0]));
  EXPECT_EQ(save.Profile.record.Monsters.size(), 2u);

  player().EventIdForProfileData = 5;
  saves.QueueSave();
  scene.routines.start(CmdSavePlayerDataToOnlineStorage());
  pass(10);
  ASSERT_EQ(asked.size(), 2u) << "a direct save also does the queued one";
  EXPECT_EQ(fromJson<requests::Save>(readJson(asked[1])).EventId, 5);

  const Token reset = App::Binder::HardResetRunning.hold();
  scene.routines.start(CmdSavePlayerDataToOnlineStorage());
  EXPECT_EQ(asked.size(), 2u);
}

TEST_F(PlayerOnline, AnUnchangedProfileIsRarelySavedAgain) {
  Binder::FeatureLocker->UnlockFeature(data::FeatureType::AutoSaving);
  const auto savesWithin = [this](int seconds) {
    const size_t before = asked.size();
    for (int i = 0; i < seconds; ++i) {
      ++player().progress.CumulativeHeroStats->SecondsPlayedActive;
      pass(1);
    }
    return asked.size() - before;
  };
  savesWithin(60);
  EXPECT_EQ(savesWithin(600), 2u) << "if only the play time changes, the profile is saved every five minutes";
  player().wallet.setResourceAmount(data::ResourceType::Coin, 77);
  EXPECT_EQ(savesWithin(25), 1u);
  const auto kept = loadProfileCopy();
  ASSERT_TRUE(kept);
  EXPECT_EQ(kept->Profile.record.Wallet.SoftCurrency, 77);
}

TEST_F(PlayerOnline, ThePlayerLeavesAHuntAfterTheServerHasAnswered) {
  std::vector<App::GameLoadType> resets;
  const auto heard =
      App::Binder::EventBus.HardReset.connect([&](App::GameLoadType type) { resets.push_back(type); });
  scene.routines.start(CmdSwitchToStory());
  pass(1);
  EXPECT_EQ(asked.size(), 0u) << "the player is in no hunt";
  player().EventIdForProfileData = 5;
  manager.server.News.EventProgressEventID(5);
  answer = writePacket(packets::ErrorMessage, {"no", ErrorCode::Unknown});
  scene.routines.start(CmdSwitchToStory());
  scene.routines.start(CmdSwitchToStory());
  pass(1);
  EXPECT_EQ(asked.size(), 1u) << "a second tap sends no second request";
  EXPECT_TRUE(resets.empty());
  answer = "";
  serverErrorPopup().Retry();
  pass(1);
  EXPECT_EQ(resets, std::vector{App::GameLoadType::SwitchToStory});
}

TEST_F(PlayerOnline, ServerAnswersUpdateThePlayerWhateverCodeSentTheRequest) {
  int refreshed = 0;
  const auto store = shopEvents().FOMOStoreRefreshed.connect([&] { ++refreshed; });
  const auto answered = [&](auto kind, const auto& record) { answer = writePacket(kind, record); };
  answered(packets::RefreshUserFomoStateRequest, UserFOMOStateData{.SetID = "tuesday"});
  manager.server.Send(requests::RefreshFOMOState{});
  pass(1);
  EXPECT_EQ(player().shop.FOMOState.SetID, "tuesday");
  answered(packets::ClaimFomoRequest, ClaimFOMORewardResponseData{true, {}, {.SetID = "bought"}});
  manager.server.Send(requests::ClaimFOMO{});
  pass(1);
  EXPECT_EQ(player().shop.FOMOState.SetID, "bought");
  for (const int hunt : {5, 0}) manager.server.News.EventProgressEventID(hunt);
  EXPECT_EQ(player().EventIdForProfileData, 0) << "a hunt changes the profile only at the next start";
  EXPECT_EQ(refreshed, 1);
  answered(packets::ClaimIVIRequest, UserIVIStateData{.TotalClaimedCount = 3});
  manager.server.Send(requests::ClaimIVI{});
  answered(packets::GetGachaRewardRequest, ClaimGachaResponseData{true, {}, 5000});
  manager.server.Send(requests::GetGachaReward{});
  answered(packets::LevelMonster, RewardResponseData{true, {{.Hash = "new"}}});
  manager.server.Send(requests::LevelMonster{"dino"});
  pass(1);
  EXPECT_EQ(player().shop.IVIState.TotalClaimedCount, 3);
  EXPECT_EQ(player().shop.NextGachaTimeStamp, 5000);
  ASSERT_EQ(player().shop.UnclaimedRewards.size(), 1u);
  EXPECT_EQ(player().shop.UnclaimedRewards.front().Hash, "new");
}

TEST_F(PlayerOnline, RewardListsOfTheServerReplaceThePlayersOwn) {
  int newBossChests = 0, giftChanges = 0;
  const auto chest = shopEvents().NewBossChestAdded.connect([&] { ++newBossChests; });
  const auto gifts = shopEvents().ClaimedRoadMapGiftsUpdated.connect([&] { ++giftChanges; });
  const RemoteRewardData boss{.RewardType = "Boss", .Hash = "a"},
      gift{.RewardType = "ServerGift", .Hash = "b"};
  manager.server.News.PendingRewards({true, {gift, boss}});
  manager.server.News.PendingRewards({true, {boss}});
  manager.server.News.PendingRewards({false, {}});
  EXPECT_EQ(newBossChests, 1);
  ASSERT_EQ(player().shop.UnclaimedRewards.size(), 1u);
  EXPECT_EQ(player().shop.UnclaimedRewards.front().Hash, "a");

  constexpr int last = std::numeric_limits<int>::max();
  manager.server.News.OneOffRewardStateRefresh(
      {{7, 2}, {{10, 12}, {5, 4}, {0, 2'000'000'000}, {20, 10'015}, {last, last}}});
  EXPECT_EQ(player().shop.ClaimedOneTimeOfferRewardIDs, (std::vector<int>{2, 7, 10, 11, 12, last}));
  EXPECT_EQ(giftChanges, 1);
}
}  // namespace
}  // namespace GameLogic
