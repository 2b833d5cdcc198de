#pragma once
#include <string>

namespace GameLogic {
// Creates the squad's characters, and raises GameStateInitialized: from then on all code may use the profile.
void CmdInitializeGameState();

// Completes the old tutorial's lessons, except those about special situations.
void CheatCompleteAllFtueTutorials();
// Completes the old tutorial's lessons about special situations. Also unlocks a skill, and gives the player a
// name if he has none.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
