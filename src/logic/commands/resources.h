#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "logic/events/player_events.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

// Commands that change what the player owns, such as coins, or that revive his monsters.
namespace GameLogic {
// Adds to a currency; for a negative amount, check first that there is enough.
void CmdGainResources(ResourceGain);
void CmdGainResources(data::ResourceType, double amount);
// Adds potions. `updateServer` is false if another request reports the change.
void CmdGainPotions(data::PotionType, int amount, bool updateServer = true);

// Nothing uses CmdGainMaterials() and CmdGainShards() yet.
void CmdGainMaterials(const std::string& materialId, int amount);
void CmdGainShards(const std::string& itemId, int amount);

// Adds a monster's materials. Rarer ones become common while its summon still needs common ones.
void CmdGainEvoMaterials(const std::string& monsterId, data::EvoMaterialType, int amount);

// Starts a new day for `DailyDiamondDropCount`. Nothing uses this yet.
void CmdResetDailyDiamondDrops();

// Revives dead monsters of the squad, and lets the player switch to any monster at once.
void CmdResetMonsterCooldowns();

// Adds the ResourceType::Energy that has grown back. Nothing costs it yet.
void CmdAddRegrownEnergy();
}  // namespace GameLogic
