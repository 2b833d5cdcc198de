#pragma once
#include "engine/scene/routine.h"

namespace PlayerView {
// Whether the player wants to leave the game. Who closes the question stays; before there are menus the
// device asks it.
Routine<bool> confirmQuit();
}  // namespace PlayerView
