#pragma once
#include <string>

namespace GameLogic {
// Creates the squad. After this, all code may use the player's profile.
void CmdInitializeGameState();

// Marks lessons as completed that the game no longer has: some rules still check them.
void CheatCompleteAllFtueTutorials();
// Completes lessons that the game no longer has, and unlocks the skill Clone.
void CheatCompleteAllContextTutorials();

// Renames the player. Characters that texts would read as tags are removed.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
