#pragma once
#include <string>

namespace GameLogic {
// Creates the squad. After this, all code may use the player's profile.
void CmdInitializeGameState();

// Marks lessons as completed that the game no longer has: some rules still check them.
void CheatCompleteAllFtueTutorials();
// Does what removed lessons did, such as unlocking the skill Clone, and marks them as completed.
void CheatCompleteAllContextTutorials();

// Renames the player. Removes symbols from the name that texts would treat as formatting.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
