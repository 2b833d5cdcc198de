#pragma once
#include <cstdint>

namespace GameLogic {
// The time by which offers end and energy grows, in whole seconds since 1970. Changing the device's clock
// does not change it. Where the game is played without a server it is the device's.
int64_t serverTime();
bool isServerTimeReliable();  // nothing is free while it is not
}  // namespace GameLogic
