#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "logic/events/player_events.h"

// Everything that the player gains and spends goes through these.
namespace GameLogic {
// Whole numbers: of a fraction the next lower one counts. Less than 0 spends, down to nothing; who spends has
// asked before whether there is enough.
void CmdGainResources(ResourceGain);
void CmdGainResources(data::ResourceType, double amount);
void CmdGainPotions(data::PotionType, int amount);

// What is rarer than common ones becomes common for a monster that still has to be summoned, as far as that
// takes.
void CmdGainEvoMaterials(const std::string& monsterId, data::EvoMaterialType, int amount);

// Credits what has grown back since the last time.
void CmdCollectEnergy();
}  // namespace GameLogic
