#pragma once
#include <string>

namespace GameLogic {
// Creates the characters of the squad, still hidden, and raises GameStateInitialized. From then on all code
// may use the profile.
void CmdInitializeGameState();

// Marks the lessons of the old tutorial system as completed, except those that
// CheatCompleteAllContextTutorials() marks.
void CheatCompleteAllFtueTutorials();
// Completes the old tutorial system's lessons about special situations, such as boss hunts. Also gives the
// player a name and the skill Clone, as these lessons did.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
