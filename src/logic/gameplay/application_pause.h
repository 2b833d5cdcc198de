#pragma once

namespace GameLogic {
// Whether the player is in a run and nothing covers it. Only then is a pause of the program, when the game is
// put away or an ad plays, an absence of the player.
bool SystemsShouldReactToApplicationPause();
}  // namespace GameLogic
