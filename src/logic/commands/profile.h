#pragma once
#include <string>

namespace GameLogic {
// The squad and its pet enter the game, unseen; from then on all may rely on the profile.
void CmdInitializeGameState();

// What the player is called from now on: as he has typed it, but for what texts would take for a tag. Nothing
// happens if no name is left. Only who has a name of his own is seen in lists.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
