#pragma once
#include "engine/fields/fields.h"

namespace data {
// The stats of characters. `Cost` is the price of raising a squad stat.
ENUM(BaseStat, EvoSize, AttackRange, ProjectileId, ProjectileAccuracy, AttackDamage, AttackSpeed,
     SplashDamage, SplashDamageRadius, SplashDamageBuildingRadius, CritChance, CritDamage, SkillDamage,
     SkillArmour, MaxHealth, MovementSpeed, SoftCurrencyForDestroying, Experience, Agro, FootstepDamage,
     FootstepRadius, DodgeChance, Cost)

// The stats that can be raised for the whole squad.
ENUM(SquadUpgradeStatType, Unknown = -1, AttackDamage, SkillDamage, MaxHealth)

ENUM(CharacterType, UNSPECIFIED, Player, Skeleton, Slime, Nomad, Hound, IceGoblin, Dragon, Goblin, Yeti,
     Crocodile, Rat, Mummy, Anubis, Shroom, Pet, Scarab, Horus)

ENUM(CharacterCondition, UNSPECIFIED, Charm, Confuse, Freeze, Poison, Stun, Webbed)

// The values that perks and buffs can change.
ENUM(BaseStatProperty, UNSPECIFIED, Life, AttacksPerSecond, AttackRange, DamagePerHit, CriticalHitChancePct,
     CriticalHitMultiplier, CleaveDamagePct, CleaveRange, MovementSpeed, Threat, UniversalArmorBonus,
     SkillDamage, UniversalXpBonus)

ENUM(ProjectileType, NONE, Bullet, Rocket, Grenade)

ENUM(DamageType, UNSPECIFIED, Melee, Ranged, Magic, Cleave, Footstep)
}  // namespace data
