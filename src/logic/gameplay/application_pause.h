#pragma once

namespace GameLogic {
// Whether the player is in a run that no splash screen covers. Only then do the sound, the save and video ads
// react when the app goes into the background or comes back.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
