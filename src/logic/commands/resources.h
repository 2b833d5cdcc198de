#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "logic/events/player_events.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

// Everything that the player gains and spends goes through these.
namespace GameLogic {
// Whole numbers: of a fraction the next lower one counts. Less than 0 spends, down to nothing; who spends has
// asked before whether there is enough.
void CmdGainResources(ResourceGain);
void CmdGainResources(data::ResourceType, double amount);
// The server hears of those that are spent, unless the request that spends them says so itself.
void CmdGainPotions(data::PotionType, int amount, bool updateServer = true);

// Crafting materials and pieces of items, by id. Spending ends at 0.
void CmdGainMaterials(const std::string& materialId, int amount);
void CmdGainShards(const std::string& itemId, int amount);

// What is rarer than common ones becomes common for a monster that still has to be summoned, as far as that
// takes.
void CmdGainEvoMaterials(const std::string& monsterId, data::EvoMaterialType, int amount);

// Another day: chests may bring gems again.
void CmdResetDailyDiamondDrops();

// Every monster of the squad lives and can be called in again.
void CmdResetMonsterCooldowns();

// Credits what has grown back since the last time.
void CmdCollectEnergy();
}  // namespace GameLogic
