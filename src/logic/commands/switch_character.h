#pragma once
#include <string>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// Another monster of the squad takes over: the old one leaves or has fallen, and the new one enters in its
// place. Nothing happens as long as the old one is busy or the new one must rest. Who follows a fallen
// monster waits until it can enter, and if that one has fallen meanwhile, the next one does.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();  // one is on its way in

// A monster of the collection joins the squad, in place of another one or of nobody.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
}  // namespace GameLogic
