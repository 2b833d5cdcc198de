#include "../engine/world.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"

namespace online {
namespace {
struct ServerErrors : testing::Test, World {
  struct Owner : Component {};
  Ref<Owner> owner = make<Owner>();
  bool here = false, failed = false;
  int attempts = 0;

  RoutineHandle wait() {
    return owner->start(
        waitWithErrorPopup(owner, {.isHere = [this] { return here; },
                                   .patience = 1,
                                   .otherwise = {.Description = "No internet", .HttpStatusCode = 408},
                                   .hasFailed = [this] { return failed; },
                                   .tryAgain =
                                       [this] {
                                         ++attempts;
                                         failed = false;
                                       }}));
  }
};

TEST_F(ServerErrors, PopupOpensAfterALongWaitAndRetries) {
  const RoutineHandle waiting = wait();
  frames(8, 0.125);
  EXPECT_FALSE(serverErrorPopup().IsOpen()) << "the popup must not open after exactly one second";
  frames(1, 0.125);
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  EXPECT_TRUE(serverErrorPopup().isRetryable());
  EXPECT_FALSE(busyOverlay().on());

  serverErrorPopup().Retry();
  frames(2);
  EXPECT_TRUE(busyOverlay().on());
  EXPECT_EQ(attempts, 0) << "a request that is still open must not be sent again";
  failed = true;
  frames(1, 0.125);
  EXPECT_TRUE(serverErrorPopup().IsOpen());

  serverErrorPopup().Retry();
  frames(1);
  EXPECT_EQ(attempts, 1) << "a failed request must be repeated";
  here = true;  // the wait is over
  frames(1);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  EXPECT_FALSE(waiting.running());
  EXPECT_FALSE(busyOverlay().on());
  EXPECT_EQ(attempts, 1);
}

TEST_F(ServerErrors, TimeInADialogDoesNotCountAsWaiting) {
  platform::AlertView question;
  question.Show("Has the server moved?", "", {"No", "Yes"});
  const RoutineHandle waiting = wait();
  frames(20, 0.125);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  question.Press(1);
  frames(8, 0.125);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  frames(1, 0.125);
  EXPECT_TRUE(serverErrorPopup().IsOpen());
}

TEST_F(ServerErrors, PopupClosesWhenItsOwnerIsDestroyed) {
  here = true;
  EXPECT_FALSE(wait().running()) << "if the condition holds already, there must be no wait";
  here = false;
  failed = true;
  wait();
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  owner->object().destroyNow();
  EXPECT_FALSE(serverErrorPopup().IsOpen());
}
}  // namespace
}  // namespace online
