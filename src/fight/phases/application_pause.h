#pragma once

namespace GameLogic {
// Whether a pause of the app should mute the sound and save the profile. False while the game is starting or
// restarting.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
