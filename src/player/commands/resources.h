#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "player/events/player_events.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

// Commands that change what the player owns, such as currencies, potions and materials, or revive his
// monsters.
namespace GameLogic {
// Adds an amount, rounded down, to a currency. If the amount is negative, check first that the player has
// enough.
void CmdGainResources(ResourceGain);
void CmdGainResources(data::ResourceType, double amount);
// Adds potions, or removes them if `amount` is negative. Also tells the server about removed potions: set
// `updateServer` to false if another request does so.
void CmdGainPotions(data::PotionType, int amount, bool updateServer = true);

// Add crafting materials and item shards; a negative amount removes them. Nothing uses these functions yet.
void CmdGainMaterials(const std::string& materialId, int amount);
void CmdGainShards(const std::string& itemId, int amount);

// Adds materials for a monster; a negative amount removes them. Until the monster is summoned, breaks rarer
// materials down into as many common ones as its summoning costs.
void CmdGainEvoMaterials(const std::string& monsterId, data::EvoMaterialType, int amount);

// Sets `DailyDiamondDropCount` to 0 for a new day. Nothing uses this yet, and nothing raises that number.
void CmdResetDailyDiamondDrops();

// Adds the ResourceType::Energy that has grown back since the last call. Nothing costs this energy yet.
void CmdCollectRenewableResources();
}  // namespace GameLogic
