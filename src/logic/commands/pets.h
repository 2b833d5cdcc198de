#pragma once
#include <string>

// Commands for pets and skins. None of them costs anything.
namespace GameLogic {
void CmdGainPet(const std::string& petId);
// Replaces the active pet; an empty `petId` only removes the old one.
void CmdSelectPet(const std::string& petId);
void CmdLevelUpPet(const std::string& petId);
void CmdInspectPet(const std::string& petId);

void CmdGainCharacterSkin(const std::string& skinId);
// Gives the pet this skin. With an empty `skinId` it gets its own look again.
void CmdSelectPetCharacterSkin(const std::string& petId, const std::string& skinId);
}  // namespace GameLogic
