#include "../engine/world.h"
#include "core/root/binder.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/resources.h"
#include "engine/device/input.h"
#include "engine/screens/style.h"
#include "engine/screens/touch_input.h"
#include "engine/system/files.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "ui/system/alert_screen.h"
#include "ui/system/request_darkenator.h"
#include "ui/system/server_error_screen.h"

namespace {
using namespace online;

struct SystemScreensTest : testing::Test, World {
  SystemScreensTest() {
    loadStyle();
    screen = resources()
                 .instantiate("Prefabs/UI/ServerErrorPopup", scene.root())
                 ->findHere<PlayerView::ServerErrorScreen>();
  }
  ~SystemScreensTest() override { serverErrorPopup().Retry(); }
  Ref<PlayerView::ServerErrorScreen> screen;
  int resets = 0;
  Subscription hear = App::Binder::EventBus.HardReset.connect([this](auto) { ++resets; });
};
}  // namespace

TEST_F(SystemScreensTest, AServerErrorOffersARetryOrARestart) {
  EXPECT_FALSE(screen->m_content->active());
  struct Case {
    RequestStatus status;
    std::string code;
    bool retry;
  };
  for (const Case& c :
       {Case{{.HttpStatusCode = 408}, "408", true}, Case{{.ErrorCode = ErrorCode::TimeOut}, "1", true},
        Case{{.HttpStatusCode = 500}, "500", false}}) {
    resets = 0;
    serverErrorPopup().Show(c.status);
    EXPECT_TRUE(screen->m_content->active());
    EXPECT_EQ(screen->m_errorCode->text, c.code);
    EXPECT_EQ(screen->m_wifiIcon->active(), c.retry);
    EXPECT_EQ(screen->m_buttonText->text, data::L(c.retry ? "UI_PROMPT_RETRY" : "UI_PROMPT_RESTART"));
    screen->_ButtonPress();
    EXPECT_FALSE(screen->m_content->active());
    EXPECT_EQ(resets, c.retry ? 0 : 1) << c.code;
  }
}

TEST_F(SystemScreensTest, AnErrorSaysThatAnotherDevicePlays) {
  serverErrorPopup().Show({.ErrorCode = ErrorCode::SaveDataForIncorrectMode, .HttpStatusCode = 409});
  EXPECT_EQ(screen->m_titleText->text, data::L("OTHER_PHONE"));
  EXPECT_FALSE(screen->m_wifiIcon->active());
  screen->_ButtonPress();
  EXPECT_EQ(resets, 1);

  serverErrorPopup().Show({.ErrorCode = ErrorCode::SaveDataForIncorrectMode, .HttpStatusCode = 409});
  App::Binder::BackKey.press();
  EXPECT_TRUE(serverErrorPopup().IsOpen()) << "the game must not go on with the old profile";
  EXPECT_EQ(resets, 1) << "the back key must not take the account from the other device";
}

TEST_F(SystemScreensTest, AnErrorIsHiddenWhileADialogIsOpen) {
  platform::AlertView update;
  update.Show("A new version", "", {"Update"});
  serverErrorPopup().Show({.HttpStatusCode = 408});
  EXPECT_FALSE(screen->m_content->active());
  update.Press(0);
  EXPECT_TRUE(screen->m_content->active());
  update.Show("A new version", "", {"Update"});
  EXPECT_FALSE(screen->m_content->active()) << "the popup must not stay behind the new dialog";
  update.Press(0);
  EXPECT_TRUE(screen->m_content->active());
}

TEST_F(SystemScreensTest, AnErrorNamesItsCause) {
  const auto saysOf = [&](int64_t status) {
    serverErrorPopup().Show({.HttpStatusCode = status});
    return screen->m_bodyText->text;
  };
  EXPECT_EQ(saysOf(200), data::L("POPUP_ERROR_GENERAL_CONNECTION_DESC"));
  const std::filesystem::path home = homeFolder();
  setHomeFolder("/proc");  // a folder in which nothing can be saved
  EXPECT_EQ(saysOf(500), data::L("UI_PROMPT_SAVES_NOTHING"));
  screen->_ButtonPress();
  EXPECT_EQ(resets, 0) << "the game must not restart while nothing can be saved";
  setHomeFolder(home);
}

TEST_F(SystemScreensTest, TheBackKeyRetriesAFailedRequest) {
  EXPECT_EQ(App::Binder::BackKey.press(), App::BackKeyAnswer::NotMine);
  serverErrorPopup().Show({.HttpStatusCode = 500});
  EXPECT_EQ(App::Binder::BackKey.press(), App::BackKeyAnswer::Hidden);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  EXPECT_EQ(resets, 0);
}

TEST_F(SystemScreensTest, TheBusyOverlayMakesWayForAnError) {
  const auto overlay = resources()
                           .instantiate("Prefabs/UI/RequestDarkenator", scene.root())
                           ->findHere<PlayerView::RequestDarkenator>();
  const auto shows = [&] {
    frames(1);
    return overlay->m_content->active();
  };
  EXPECT_FALSE(shows());
  int ended = 0;
  const auto hear = DarkenatorEnded().connect([&] { ++ended; });
  Token busy = busyOverlay().hold();
  EXPECT_TRUE(shows());
  EXPECT_EQ(App::Binder::BackKey.press(), App::BackKeyAnswer::Ignored);
  serverErrorPopup().Show({.HttpStatusCode = 408});
  EXPECT_FALSE(shows());
  App::Binder::BackKey.press();
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  EXPECT_TRUE(shows());
  busy.release();
  EXPECT_FALSE(shows());
  EXPECT_EQ(ended, 2);
}

TEST_F(SystemScreensTest, AnAlertShowsOnlyItsButtons) {
  platform::AlertView alert;
  const auto asks =
      resources().instantiate("Prefabs/UI/Alert", scene.root())->findHere<PlayerView::AlertScreen>();
  EXPECT_FALSE(asks->m_content->active());
  int pressed = -1;
  const Subscription hear = alert.ButtonPressed.connect([&](int button) { pressed = button; });
  alert.Show("New version", "Get it?", {"Yes", "No"});
  EXPECT_TRUE(asks->m_content->active());
  EXPECT_EQ(asks->m_buttons[1]->text, "No");
  EXPECT_FALSE(asks->m_buttons[2]->object().active());
  asks->_Press(1);
  EXPECT_EQ(pressed, 1);
  EXPECT_FALSE(asks->m_content->active());
}

TEST_F(SystemScreensTest, ADoubleTapAnswersOnlyOneAlert) {
  scene.root().addChild("Touch").add<TouchInput>();
  platform::AlertView first, second;
  resources().instantiate("Prefabs/UI/Alert", scene.root());
  std::string pressed;
  const Subscription a =
      first.ButtonPressed.connect([&](int button) { pressed += "first" + std::to_string(button); });
  const Subscription b =
      second.ButtonPressed.connect([&](int button) { pressed += "second" + std::to_string(button); });
  first.Show("One", "?", {"Yes", "No"});
  second.Show("Two", "?", {"Yes", "No"});
  frames(120);
  for (int i = 0; i < 2; ++i) {
    const Vector2 at = positionOfVisibleObject("First").value();
    input().pressed(at), frames(1), input().released(at);
    frames(6);
  }
  EXPECT_EQ(pressed, "first0") << "the second alert must ignore a tap that was meant for the first";
}
