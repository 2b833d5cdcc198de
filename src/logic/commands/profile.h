#pragma once
#include <string>

namespace GameLogic {
// Creates the characters of the squad, still hidden, and raises GameStateInitialized. From then on all code
// may use the profile.
void CmdInitializeGameState();

// Marks the lessons of the old tutorial system as completed, except those that
// CheatCompleteAllContextTutorials() marks.
void CheatCompleteAllFtueTutorials();
// Marks the lessons of the old tutorial system that depended on a situation, such as the first boss hunt, as
// completed. Also gives the player a name if he has none, and unlocks the skill Clone, as these lessons did.
void CheatCompleteAllContextTutorials();

// Gives the player this name, without characters that texts would read as tags. Nothing happens if no name is
// left. Any name but the default one also sets `ShowInLocalLeaderboards`, which only tests read yet.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
