#pragma once

namespace GameLogic {
// Whether sound, video ads and the save react when the app is paused or resumed. They do so only in a run.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
