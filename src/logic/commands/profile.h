#pragma once

namespace GameLogic {
// The squad and its pet enter the game, unseen; from then on all may rely on the profile.
void CmdInitializeGameState();
}  // namespace GameLogic
