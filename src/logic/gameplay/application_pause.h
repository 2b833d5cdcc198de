#pragma once

namespace GameLogic {
// Whether sound, ads and saving react when the app goes into the background: only during a run.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
