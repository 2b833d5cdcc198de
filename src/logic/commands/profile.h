#pragma once
#include <string>

namespace GameLogic {
// The squad and its pet enter the game, unseen; from then on all may rely on the profile.
void CmdInitializeGameState();

// As if the player had done all lessons of old. With the second ones he gets a name, and a skill.
void CheatCompleteAllFtueTutorials();
void CheatCompleteAllContextTutorials();

// What the player is called from now on: as he has typed it, but for what texts would take for a tag. Nothing
// happens if no name is left. Only who has a name of his own is seen in lists.
void CmdRenamePlayer(const std::string& typed);
}  // namespace GameLogic
