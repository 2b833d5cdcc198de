#pragma once

namespace GameLogic {
// Whether the player is in a run and no splash screen covers it. If not, the sound, the save and video ads do
// not react when the app goes into the background or comes back.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
