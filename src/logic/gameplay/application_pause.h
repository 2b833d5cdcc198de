#pragma once

namespace GameLogic {
// Whether a run is in progress and the game is not restarting. Only then does a pause of the app mute the
// sound.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
