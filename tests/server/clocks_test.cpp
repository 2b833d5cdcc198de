// Tests ServerTime, which provides the time of the game server and of the backend platform.
#include "platform/device/network_state.h"
#include "player/time/server_time.h"
#include "returning_player.h"

namespace GameLogic {
namespace {
using platform::NetworkState;

struct Clocks : ReturningPlayer {
  ServerTime& time = come();
  Clocks() { Binder::System<ServerTime> = time; }
  ~Clocks() override { platform::networkState().SetNetworkState(NetworkState::Status::Online); }
  ServerTime& come() {
    Binder::TrivaneManager = game->platform;
    return systems->add<ServerTime>();
  }
};

TEST_F(Clocks, GameServerTimeIsConstantWithinAFrame) {
  const int64_t now = serverTime();
  clock.utc += 50;
  EXPECT_EQ(serverTime(), now);
  time.ClearTimeCache();
  EXPECT_EQ(serverTime(), now + 50);
  clock.utc += 50;
  frames(1);
  EXPECT_EQ(serverTime(), now + 100);
}

TEST_F(Clocks, PlatformTimeGoesOnWithoutANetwork) {
  EXPECT_EQ(time.ServerTimeNowOrNull(), int64_t(utc));
  platform::networkState().SetNetworkState(NetworkState::Status::Offline);
  const int64_t before = *time.ServerTimeNowOrNull();
  clock.utc += 86400;  // the player sets the device's clock to tomorrow
  frames(100, 0.1);
  EXPECT_NEAR(double(time.GetBestTimeAvailable()), double(before) + 10, 1);
  EXPECT_EQ(time.ClientTime(), int64_t(clock.utc));
  time.SyncTime(5);
  EXPECT_EQ(time.ServerTimeNowOrNull(), 5);
}
}  // namespace
}  // namespace GameLogic
