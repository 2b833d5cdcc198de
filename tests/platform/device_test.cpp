// Tests of functions that use the device, such as notifications, the browser and the crash log.
#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include "../folder.h"
#include "engine/device/application.h"
#include "engine/loop/script.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"
#include "platform/device/alert_view.h"
#include "platform/device/browser.h"
#include "platform/device/crash_log.h"
#include "platform/device/debug_config.h"
#include "platform/device/device_class.h"
#include "platform/device/network_state.h"
#include "platform/device/notifications.h"
#include "platform/device/parameters.h"
#include "platform/device/screenshot.h"
#include "platform/device/web_view.h"
#include "platform/phone/phone.h"

namespace {
using namespace platform;

struct Device : testing::Test {
  const TestHome folder;
};

int overflowStack(int depth) {  // calls itself until the stack overflows
  volatile char room[1000] = {};
  return depth > 0 ? overflowStack(depth - 1) + room[0] : 0;
}
}  // namespace

TEST_F(Device, CountsStartsAndReturnsAsSessions) {
  setenv("LC_ALL", "es_MX.UTF-8", 1);
  EXPECT_EQ(SessionCount(), 0);
  EXPECT_EQ(parameters().Language + parameters().Locale, "esMX");
  EXPECT_EQ(SessionCount(), 1);
  application().paused(true);
  EXPECT_EQ(SessionCount(), 1);
  application().paused(false);
  EXPECT_EQ(SessionCount(), 2);
  EXPECT_EQ(parameters().UDID.size(), 32u);
  unsetenv("LC_ALL");
}

TEST_F(Device, ClassFollowsTheYearOfThePhone) {
  using enum AndroidDeviceClassification;
  for (auto& [year, expected] : std::vector<std::pair<int, AndroidDeviceClassification>>{
           {-1, Unknown}, {0, LowEnd}, {2012, LowEnd}, {2013, MidRange}, {2014, HighEnd}}) {
    EXPECT_EQ(classOfYear(year), expected) << year;
  }
  EXPECT_NE(deviceClass(), Unknown);
}

TEST_F(Device, NetworkStateReportsEachChangeOnce) {
  using enum NetworkState::Status;
  NetworkState state;
  std::vector<NetworkState::Status> heard;
  const auto hold = state.NetworkStateChanged.connect([&](auto status) { heard.push_back(status); });
  for (const auto status : {Online, Offline, Offline, Online}) state.SetNetworkState(status);
  EXPECT_EQ(heard, (std::vector{Offline, Online}));
}

TEST_F(Device, AlertsAcceptOneOfTheirButtonsOnce) {
  AlertView view;
  std::vector<int> pressed;
  const auto hold = view.ButtonPressed.connect([&](int button) { pressed.push_back(button); });
  view.Press(0);
  view.Show("Title", "Message", {"Yes", "No"});
  view.Press(2);
  view.Press(-1);
  EXPECT_TRUE(view.IsVisible());
  view.Press(1);
  view.Press(1);
  EXPECT_FALSE(view.IsVisible());
  EXPECT_EQ(pressed, std::vector{1});
}

TEST_F(Device, NotificationsAreScheduledWithTheirContent) {
  LocalNotification notification{.Identifier = 7,
                                 .Icon = "icon_r",
                                 .Title = "Summon",
                                 .Message = "It is free!",
                                 .BadgeNumber = 1,
                                 .AndroidChannel = "summons"};
  EXPECT_EQ(
      notification.payload(),
      R"({"title":"Summon","message":"It is free!","small_icon":"icon_r","badge_number":1,"notification_id":7,"channel_id":"summons"})");
  notification.AndroidNotificationIdentifier = 0;
  notification.DeepLink = "scheme://host/a/b?x=1";
  EXPECT_NE(notification.payload().find(R"("notification_id":0,"channel_id":"summons","deep_link":"/a/b"})"),
            std::string::npos);
  LocalNotifications all;
  all.ScheduleNotification(notification);
  all.CancelNotification(8);
  EXPECT_EQ(all.Scheduled.size(), 1u);
  all.CancelNotification(7);
  EXPECT_TRUE(all.Scheduled.empty());
}

TEST_F(Device, WebViewClosesWhenThePlayerReturnsToTheGame) {
  std::vector<std::string> opened;
  browser = [&](const std::string& address) { opened.push_back(address); };
  WebView view;
  int closed = 0;
  const auto hold = view.WebViewClosed.connect([&] { ++closed; });
  view.Load("file:///etc/passwd");
  view.Show();
  EXPECT_FALSE(view.Loaded());
  view.Load("https://games.invalid/promo");
  application().focused(true);
  view.Show();
  application().focused(false);
  EXPECT_EQ(closed, 0);
  application().focused(true);
  application().focused(true);
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(view.Closed());
  EXPECT_EQ(opened, std::vector<std::string>{"https://games.invalid/promo"});
  browser = {};
}

TEST_F(Device, ScreenshotsAreCropped) {
  Pixels screen(108, 192);
  for (int y = 0; y < 192; ++y) screen.row(y)[0] = static_cast<uint8_t>(y);
  const Pixels square = cropPixels(screen, {}, 1);
  EXPECT_EQ(square.width, 108);
  EXPECT_EQ(square.height, 108);
  EXPECT_EQ(square.row(0)[0], 42);
  const Pixels lower = cropPixels(screen, {0, 0, 0.5f, 0.25f}, 0);
  EXPECT_EQ(lower.width, 54);
  EXPECT_EQ(lower.height, 48);
  EXPECT_EQ(lower.row(47)[0], 191);
  EXPECT_EQ(cropPixels(screen, {-1, -1, 3, 3}, 0).height, 192);

  EXPECT_FALSE(GetScreenShot({})) << "without a window there must be no screenshot";
  takePicture = [&](const std::string& file) { writePng(file, screen); };
  const auto taken = GetScreenShot({}, 1);
  takePicture = {};
  ASSERT_TRUE(taken);
  EXPECT_EQ(taken->row(0)[0], 42);
}

struct ServerOfATest {
  FreeText address = "here";
  int port = 1;
  FIELDS(address, port)
};
struct ConfigOfATest {
  ServerOfATest server;
  bool fast = true;
  std::vector<int> list;
  FIELDS(server, fast, list)
};
TEST_F(Device, PreferencesOverrideSingleFieldsOfADebugConfig) {
  ConfigOfATest config;
  preferences().set("Config/server.port", 8610);
  overrideFromPreferences("Config", config);
  EXPECT_EQ(config.server.port, 8610);
  EXPECT_EQ(config.server.address, "here");
  EXPECT_TRUE(config.fast);
  DebugSetting all;
  for (const char* name : {"Config", "Other"})
    FindSettings(all.GetCreateGroup("Servers"), name, &config, typeOf<ConfigOfATest>());
  ASSERT_EQ(all.Settings.size(), 1u) << "the settings of both configurations must be in one group";
  ASSERT_EQ(all.Settings[0].Settings.size(), 2u);
  EXPECT_EQ(all.Settings[0].Settings[1].Settings[0].Settings[1].Key, "Other/server.port");
  preferences().set("Config/fast", "very");
  EXPECT_THROW(overrideFromPreferences("Config", config), std::runtime_error);
}

TEST_F(Device, CrashLogHasTheStackTraceAndTheLastErrors) {
  const pid_t child = fork();
  if (child == 0) {
    std::freopen("/dev/null", "w", stderr);
    startCrashLog(folder / "crashes.log");
    ZQTLogger::CrashReport::SetKeyValue("LoadStep", "CreatePlayer");
    ZQTLogger::CrashReport::SetKeyValue("LoadStep", "CreateCity");
    logWarning("the bridge is gone");
    logError("a district is missing");
    logWarning("the tower leans");
    std::raise(SIGABRT);
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status));
  const std::string log = readFile(folder / "crashes.log");
  EXPECT_NE(log.find("before: the bridge is gone\n"), std::string::npos) << log;
  EXPECT_NE(log.find("LoadStep=CreateCity\na district is missing\n"), std::string::npos) << log;
  EXPECT_NE(log.find("The program ended by Aborted LoadStep=CreateCity\n"), std::string::npos) << log;
  // The call stack must be written last, because this can take so long that an alarm ends the program.
  const size_t lastLine = log.find("before: the tower leans\n");
  ASSERT_NE(lastLine, std::string::npos) << log;
  EXPECT_NE(log.find("device_test.cpp:", lastLine), std::string::npos) << log;
}

TEST_F(Device, CrashLogRecordsAStackOverflow) {
  const pid_t child = fork();
  if (child == 0) {
    startCrashLog(folder / "crashes.log");
    overflowStack(1 << 30);
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status));
  EXPECT_NE(readFile(folder / "crashes.log").find("The program ended by Segmentation fault"),
            std::string::npos);
}

TEST_F(Device, CrashLogStaysBelowItsMaxSize) {
  const pid_t child = fork();
  if (child == 0) {
    std::freopen("/dev/null", "w", stderr);
    startCrashLog(folder / "crashes.log");
    for (int i = 0; i < 30; ++i) logError(std::to_string(i) + std::string(100'000, 'x'));
    _exit(0);
  }
  waitpid(child, nullptr, 0);
  uintmax_t size = 0;
  for (auto& file : std::filesystem::directory_iterator(folder)) size += file.file_size();
  EXPECT_LT(size, 2'500'000u);
  EXPECT_NE(readFile(folder / "crashes.log").find("29xxx"), std::string::npos);
}

TEST_F(Device, TheSimulatedPhoneKeepsOnlyItsLatestRecords) {
  const std::string news(1 << 20, 'x');
  for (int day = 0; day < 12; ++day) appendPhoneRecord("events", {{"day", day}, {"news", news}});
  std::uintmax_t size = 0;
  for (auto& file : std::filesystem::directory_iterator(simulatedPhoneFolder())) size += file.file_size();
  EXPECT_LT(size, 7u << 20);
  EXPECT_NE(readFile(simulatedPhoneFolder() / "events.jsonl").find("\"day\":11"), std::string::npos);
}
