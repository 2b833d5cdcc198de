// Tests of the notifications that the phone shows while the game is in the background, and of the links in
// them.
#include "../folder.h"
#include "../player/profile.h"
#include "engine/device/application.h"
#include "fight/dungeon/active_dungeon.h"
#include "platform/phone/phone.h"
#include "player/missions/missions.h"
#include "player/profile/hero_stats.h"
#include "services/notifications/notifications_manager.h"
#include "ui/news/deep_links.h"

using namespace Service;
using Pending = NotificationsManager::PendingNotification;

namespace {
struct Notifications : testing::Test, Profile {
  TestHome home;
  std::map<int, platform::LocalNotification>& scheduled = platform::localNotifications().Scheduled;

  // Returns which notifications come while the game is in the background, each with the seconds until then.
  std::string left() {
    application().paused(true);
    std::string all;
    for (auto& data : data::NotificationDatabase()) {
      const auto found = scheduled.find(data.m_id);
      if (found == scheduled.end()) continue;
      all += std::string(nameOf(data.m_notificationType)) + " " +
             std::to_string(int(found->second.ScheduledTime - clock.utc)) + " ";
    }
    application().paused(false);
    EXPECT_TRUE(scheduled.empty());
    return all;
  }
};
}  // namespace

TEST_F(Notifications, ComeWhenSomethingIsReady) {
  make<NotificationsManager>();
  auto& shop = player().shop;
  auto& missions = player().progress.CurrentMissionSet.emplace();
  EXPECT_EQ(left(), "") << "nothing may be announced that is ready now";
  const int64_t now = int64_t(clock.utc);
  shop.FOMOState.NextRefreshTimeStamp = now + 10;
  shop.NextGachaTimeStamp = double(now) + 3600.7;
  missions.EndTime = double(now) + 7 * 86400;
  EXPECT_EQ(left(), "FreeGacha 3600 FOMORefresh 10 ") << "missions are less important than a free summon";
  missions.EndTime = double(now) + 10;
  EXPECT_EQ(left(), "FreeGacha 3600 FOMORefresh 10 ");
  missions.EndTime = double(now) + 11;
  EXPECT_EQ(left(), "FreeGacha 3600 NewMissions 11 FOMORefresh 10 ");
  shop = {};
  missions.EndTime = double(now) + 8 * 86400;
  EXPECT_EQ(left(), "");

  player().progress.CumulativeHeroStats->HighestFloor = 20;
  EXPECT_EQ(left(), "") << "without a fight there are no offline earnings";
  Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>();
  Binder::GameState.ActiveDungeon->Floor = 40;
  EXPECT_EQ(left(), "OfflineEarnings 28800 ")
      << "the first upgrades are cheap there, but 8 hours must pass all the same";
  for (auto& strength : data::squadStats) player().squad.Stats.SetStatLevel(strength.stat, 12);
  EXPECT_EQ(left(), "OfflineEarnings 28860 ")
      << "the phone must wait for 240 defenders at two minutes each, and one minute more";
}

TEST_F(Notifications, OfTheLastStartAreCancelled) {
  make<NotificationsManager>();
  EXPECT_NE(readFile(platform::simulatedPhoneFolder() / "notifications.jsonl").find("cancelled"),
            std::string::npos);
}

TEST_F(Notifications, AreLeftOutAfterAMoreImportantOneOfTheirGroup) {
  const auto chosen = [](std::vector<Pending> pending) {
    std::string all;
    for (size_t i = 0; i < pending.size(); ++i) {
      pending[i].Notification.Identifier = int(i);
      pending[i].Notification.ScheduledTime = double(i);
    }
    for (auto& one : NotificationsManager::chooseToSchedule(std::move(pending)))
      all += std::to_string(one.Identifier);
    return all;
  };
  EXPECT_EQ(chosen({{5, 2, {}}, {3, 2, {}}}), "0");
  EXPECT_EQ(chosen({{3, 2, {}}, {5, 2, {}}}), "01");
  EXPECT_EQ(chosen({{5, 2, {}}, {-1, 2, {}}, {3, 1, {}}, {4, 2, {}}}), "012");
}

TEST(DeepLinks, OpenWhatTheLastWordOfTheUrlNames) {
  using namespace PlayerView;
  for (const char* url : {"Missions", "/Missions", "ironpace://open/Missions", "a/b/Missions_7"}) {
    const auto found = DeepLinkDefinitionFromUrl(url);
    ASSERT_TRUE(found) << url;
    EXPECT_EQ(found->action, DeeplinkAction::ShowMissions);
    EXPECT_EQ(found->extraData, std::string_view(url).ends_with("7") ? "7" : "");
  }
  for (const char* url : {"", "/", "missions", "a/_Missions", "Missions/"})
    EXPECT_FALSE(DeepLinkDefinitionFromUrl(url)) << url;
}
