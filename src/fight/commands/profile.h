#pragma once

namespace GameLogic {
// Creates the squad's characters, and raises GameStateInitialized: from then on all code may use the profile.
void CmdInitializeGameState();

// Despite its name, completes only lessons that the game no longer has, but which some rules still check.
void CheatCompleteAllFtueTutorials();
// Despite its name, completes only lessons that the game no longer has. Also unlocks the skill Clone, and
// names the player "Champion" if he has not chosen a name yet.
void CheatCompleteAllContextTutorials();
}  // namespace GameLogic
