#pragma once
#include <string>

namespace GameLogic {
// Creates the squad's characters, and raises GameStateInitialized: from then on all code may use the profile.
void CmdInitializeGameState();

// Marks lessons as completed that the game no longer has: some rules still check them.
void CheatCompleteAllFtueTutorials();
// Marks lessons about special situations as completed, which the game no longer has. Also unlocks the skill
// Clone, and gives the player a name if he has none.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
