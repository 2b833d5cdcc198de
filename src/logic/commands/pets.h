#pragma once
#include <string>

// The small companions, and what they and others wear. Nothing of it costs anything.
namespace GameLogic {
void CmdGainPet(const std::string& petId);
void CmdSelectPet(const std::string& petId);  // it goes along, and the one before does not; empty: none does
void CmdLevelUpPet(const std::string& petId);
void CmdInspectPet(const std::string& petId);

void CmdGainCharacterSkin(const std::string& skinId);
void CmdSelectPetCharacterSkin(const std::string& petId, const std::string& skinId);  // empty: its own look
}  // namespace GameLogic
