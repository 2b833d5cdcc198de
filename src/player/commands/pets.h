#pragma once
#include <string>

// Commands for pets and their skins. None of these commands costs anything.
namespace GameLogic {
void CmdGainPet(const std::string& petId);
void CmdLevelUpPet(const std::string& petId);
void CmdInspectPet(const std::string& petId);

void CmdGainCharacterSkin(const std::string& skinId);
// Gives the pet this skin. With an empty `skinId` it gets its own look again.
void CmdSelectPetCharacterSkin(const std::string& petId, const std::string& skinId);
}  // namespace GameLogic
