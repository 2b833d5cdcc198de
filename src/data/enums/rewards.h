#pragma once
#include "engine/fields/fields.h"

namespace data {
// The materials for evolving monsters and pets, from the most common to the rarest.
ENUM(EvoMaterialType, None, Common, Rare, Epic, Legendary, Mythic, Max)

ENUM(BoostType, UNSPECIFIED, Midas, Shield, Xp, Damage, Speed)

ENUM(ItemType, UNSPECIFIED, Weapon, Armor, Cloak)

// The type of a reward decides how the game shows the reward to the player.
ENUM(RewardType, Default, ItemUnlock, CompleteFloor, Enhancement, Evolution, EvolutionTimeline, Experience,
     Prestiged, GameBonus, ConsolationCoins, AutoCraftedMaterial, MilestoneBuffReward)

ENUM(BuffRarity, Unknown, Common, Rare, Epic)

ENUM(AdCategory, None, Store, CoinBonus, SingleRewardBonus, BundleRewardBonus, RewardMultiplier,
     DoubleEarnings)
}  // namespace data
