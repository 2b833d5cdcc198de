#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "logic/events/player_events.h"

namespace data {
enum class PotionType : int;
enum class ResourceType : int;
}  // namespace data

// Commands that change what the player owns, such as currencies, potions and materials, or revive his
// monsters.
namespace GameLogic {
// Adds an amount to a currency, rounded down to a whole number. A negative amount is spent, at most down to
// 0; the caller has to check first whether the player has enough.
void CmdGainResources(ResourceGain);
void CmdGainResources(data::ResourceType, double amount);
// Adds potions; a negative amount is spent. Spent potions are reported to the server. Set `updateServer` to
// false if another request reports them.
void CmdGainPotions(data::PotionType, int amount, bool updateServer = true);

// Add crafting materials and item shards, by id. A negative amount is spent, at most down to 0. Nothing uses
// these functions yet.
void CmdGainMaterials(const std::string& materialId, int amount);
void CmdGainShards(const std::string& itemId, int amount);

// Adds materials with which the monster evolves. Until it is summoned, rarer ones may be converted into the
// common ones that its summon costs.
void CmdGainEvoMaterials(const std::string& monsterId, data::EvoMaterialType, int amount);

// Sets `DailyDiamondDropCount` to 0 for a new day. Nothing uses this yet, and nothing raises that number.
void CmdResetDailyDiamondDrops();

// Revives all dead monsters of the squad, and ends the waiting times for switching to another monster.
void CmdResetMonsterCooldowns();

// Adds the units of ResourceType::Energy that have grown back since the last call. They are not the energy
// that pays for squad perks, which is ResourceType::Perk.
void CmdAddRegrownEnergy();
}  // namespace GameLogic
