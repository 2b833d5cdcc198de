#pragma once

namespace GameLogic {
// Whether the player is in a run, and no splash covers it. Only then does the time that the app spends in the
// background count as an absence of the player.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
