#pragma once
#include "engine/scene/routine.h"

namespace PlayerView {
// Asks whether to quit the game, and returns true if the player wants to. Works before there are menus.
Routine<bool> QuitConfirmationPopup();
}  // namespace PlayerView
