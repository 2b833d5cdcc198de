#pragma once
#include "engine/scene/routine.h"

namespace PlayerView {
// Asks the player whether to quit the game, and returns true if he wants to. Closing the question means no.
// Before there are menus, the question is an alert of the device.
Routine<bool> confirmQuit();
}  // namespace PlayerView
