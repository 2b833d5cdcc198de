#pragma once

namespace GameLogic {
// Whether the player is in a run and no splash screen covers it. Only then does the time that the app spends
// in the background count as time in which the player was away.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
