#pragma once
#include "engine/scene/routine.h"

namespace PlayerView {
Routine<> askForNotifications();  // whether the phone may call the player
}  // namespace PlayerView
