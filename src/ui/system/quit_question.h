#pragma once
#include "engine/scene/routine.h"

namespace PlayerView {
// Asks the player whether to quit the game, and returns his answer. Closing the question means no. Before
// there are menus, an alert of the device asks him.
Routine<bool> confirmQuit();
}  // namespace PlayerView
