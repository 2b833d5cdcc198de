#pragma once
#include <string>

namespace GameLogic {
// Creates the squad's characters, and raises GameStateInitialized: from then on all code may use the profile.
void CmdInitializeGameState();

// Marks lessons as completed that the game no longer has: some rules still check them.
void CheatCompleteAllFtueTutorials();
// Replaces some old lessons, which the game no longer has: unlocks the skill Clone, gives the player a name
// if he has none, and marks these lessons as completed.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
