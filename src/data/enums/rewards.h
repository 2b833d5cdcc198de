#pragma once
#include "engine/fields/fields.h"

namespace data {
// The materials for evolving monsters and pets, from the most common to the rarest.
ENUM(EvoMaterialType, None, Common, Rare, Epic, Legendary, Mythic, Max)

ENUM(BoostType, UNSPECIFIED, Midas, Shield, Xp, Damage, Speed)

ENUM(ItemType, UNSPECIFIED, Weapon, Armor, Cloak)

// How the screen presents a reward.
ENUM(RewardType, Default, ItemUnlock, CompleteFloor, Enhancement, Evolution, EvolutionTimeline, Experience,
     Prestiged, GameBonus, ConsolationCoins, AutoCraftedMaterial, MilestoneBuffReward)

ENUM(BuffRarity, Unknown, Common, Rare, Epic)

ENUM(AdCategory, None, Store, CoinBonus, SingleRewardBonus, BundleRewardBonus, RewardMultiplier,
     DoubleEarnings)
}  // namespace data
