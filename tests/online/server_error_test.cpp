#include "../engine/world.h"
#include "online/server_error_popup.h"

namespace online {
namespace {
struct ServerErrors : testing::Test, World {
  struct Owner : Component {};
  Ref<Owner> owner = make<Owner>();
  bool here = false, failed = false;
  int attempts = 0;

  RoutineHandle wait() {
    return owner->start(waitFor(owner, {.isHere = [this] { return here; },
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

TEST_F(ServerErrors, WhoWaitsTooLongIsToldAndTriesAgain) {
  const RoutineHandle waiting = wait();
  frames(8, 0.125);
  EXPECT_FALSE(serverErrorPopup().IsOpen()) << "not after just one second";
  frames(1, 0.125);
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  EXPECT_TRUE(serverErrorPopup().isRetryable());
  EXPECT_FALSE(busyOverlay().on());

  serverErrorPopup().Retry();
  frames(2);
  EXPECT_TRUE(busyOverlay().on());
  EXPECT_EQ(attempts, 0) << "it is still on its way";
  failed = true;
  frames(7, 0.125);
  EXPECT_FALSE(serverErrorPopup().IsOpen()) << "he sees that it was tried";
  frames(2, 0.125);
  EXPECT_TRUE(serverErrorPopup().IsOpen());

  frames(36, 0.125);
  EXPECT_EQ(attempts, 0);
  frames(5, 0.125);
  EXPECT_EQ(attempts, 1) << "nobody has to tap";
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  here = true;  // it was only slow
  frames(1);
  EXPECT_FALSE(serverErrorPopup().IsOpen());
  EXPECT_FALSE(waiting.running());
  EXPECT_FALSE(busyOverlay().on());
  EXPECT_EQ(attempts, 1);
}

TEST_F(ServerErrors, NobodyWaitsAndNothingIsLeftOpen) {
  here = true;
  EXPECT_FALSE(wait().running()) << "what is here needs no frame";
  here = false;
  failed = true;
  wait();
  EXPECT_TRUE(serverErrorPopup().IsOpen());
  owner->object().destroyNow();
  EXPECT_FALSE(serverErrorPopup().IsOpen());
}
}  // namespace
}  // namespace online
