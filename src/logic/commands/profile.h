#pragma once
#include <string>

namespace GameLogic {
// Creates the squad's characters, and raises GameStateInitialized: from then on all code may use the profile.
void CmdInitializeGameState();

// Completes the old tutorial's lessons, except those about special situations.
void CheatCompleteAllFtueTutorials();
// Completes the old tutorial's lessons about special situations. The player also gets a name and a skill.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
