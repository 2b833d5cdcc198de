#pragma once
#include <string>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// Another monster of the squad takes over: the old one leaves or has fallen, and the new one enters in its
// place. Nothing happens as long as the old one is busy or the new one must rest. Who follows a fallen
// monster waits until it can enter, and if that one has fallen meanwhile, the next one does.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();                                            // one is on its way in
Routine<> playSquadExit();                                    // all but the one that fights, after a boss
void CmdSwitchActiveCharacter(std::string_view characterId);  // nothing if it is not in the squad
// At once and without a word to the others in the fight. Who is not in the squad leaves the first one active.
void CmdSetActiveCharacter(std::string_view characterId);

// A monster of the collection joins the squad, in place of another one or of nobody.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
// A monster joins the squad as a gift, and fights at once beside the one that leads. None if it is there
// already, or has no place.
Fighter CmdUnlockCharacter(const std::string& monsterId);
}  // namespace GameLogic
