#pragma once

namespace GameLogic {
// Returns true only during a run.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
