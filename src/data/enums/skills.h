/*
 * Gathers the enumerations about skills: the skills themselves, the animations that they play and
 * the perks. The lists of skills and animations have the same members in the same order as those
 * in skill_type.h and skill_animation_type.h. Change both places together, or one number will mean
 * different skills in different parts of the program. In the animations, the second movement of a
 * skill is its first movement plus 3: Skill_1 is 1 and Skill_1b is 4. Perks are numbered by
 * position alone, from NONE at 0, so a perk put in the middle renumbers those after it.
 */
#pragma once
#include "engine/fields/fields.h"

namespace data {
// Values follow from the position: NONE is 0, Leap is 1 and Slide is 30. As skills are saved as
// numbers, a new one belongs after Slide. Don't test for boss skills by a range: BossSummoner to
// BossSlam are 17 to 21 and BossBreeder to BossBreederEscaper are 23 to 25, but PoisonPuff lies
// between them at 22. The same holds for the perks below: SkillUpgradeWhirlwind2 is not followed
// by SkillUpgradeWhirlwind3, which comes much later in the list, so name the members instead of
// computing them.
ENUM(SkillType, NONE, Leap, Whirlwind, Frenzy, Heal, Fireball, Blast, Dash, Decoy, Vanish, Omnislash, Slam,
     Cluster, Implosion, Clone, Midas, Shield, BossSummoner, BossDefender, BossLeader, BossSplitter, BossSlam,
     PoisonPuff, BossBreeder, BossEscaper, BossBreederEscaper, Charge, Explosion, Escape, Taunt, Slide)

// A monster's three skills, and their second movements.
ENUM(SkillAnimationType, Skill_0, Skill_1, Skill_2, Skill_0b, Skill_1b, Skill_2b)

ENUM(PerkType, NONE, ArmorBonusSlime, ArmorBonusNomad, ArmorBonusSkeleton, ArmorBonusHound, AtkBonusAll,
     AtkBonusCleave, AtkBonusCritChance, AtkBonusCritMultiplier, AtkBonusSpeed, CoinBonusAll, CoinBonusSlime,
     CoinBonusNomad, CoinBonusSkeleton, CoinBonusHound, CooldownBonusBosses, ElementBonusSlime,
     ElementBonusNomad, ElementBonusSkeleton, ElementBonusHound, LifeBonus, MovementBonus, SkillBonusAll,
     SkillBonusClone, SkillBonusImplosion, SkillBonusLeap, SkillBonusOmnislash, SkillBonusSlam,
     SkillBonusWhirlwind, ArmorBlockMelee, ArmorBlockRanged, ArmorBonusAll, ArmorBonusBoss, ArmorBonusMelee,
     ArmorBonusRanged, AtkProcKnockback, AtkProcStun, AuraDamageBonus, AuraIce, AuraLowHpArmor,
     AuraLowHpDamage, AuraLowHpDodge, CoinBonusPassive, CoinBonusStart, CoinExplosion, CritExplosion,
     CritKnockbackSlow, CritStun, ElementBonusBoss, ExpBonusSlime, ExpBonusNomad, ExpBonusSkeleton,
     ExpBonusUniversal, ExpBonusHound, ExtendedSummon, ExtraSkillChargeClone, ExtraSkillChargeImplosion,
     ExtraSkillChargeLeap, ExtraSkillChargeOmnislash, ExtraSkillChargeSlam, ExtraSkillChargeWhirlwind,
     ItemUpgradeCostBonus, KillAttackSpeed, KillCritChance, KillDamage, Lifesteal, LuckItem, LuckChest,
     MassDamageDeflection, MultikillShield, PassiveDamage, PostSkillUseDamage, PostSkillUseAttackSpeed,
     PostSkillUseArmor, PostSkillUseWhirlwindDamage, PostSkillUseLeapCoinExplosion, PostSkillUseLeapDamage,
     PostSkillUseCloneDamage, PostSkillUseSlamDamage, PostSkillUseOmnislashDamage,
     PostSkillUseImplosionDamage, RangedDamageDeflection, ReviveArmor, ReviveDamage,
     RunestoneUpgradeCostBonus, SecondChance, SkillUpgradeImplosion1, SkillUpgradeImplosion2,
     SkillUpgradeLeap1, SkillUpgradeOmnislash1, SkillUpgradeOmnislash2, SkillUpgradeSlam1, SkillUpgradeSlam2,
     SkillUpgradeWhirlwind1, SkillUpgradeWhirlwind2, SkillUpgradeClone1, StartingFloorBonus, SummonCritter,
     WoundedDamage, WoundedArmor, TokenBonusUniversal, DustBonusUniversal, FrenzyDurationBonus, KillArmor,
     WoundedAttackSpeed, SkillUpgradeWhirlwind3, SkillUpgradeLeap3, SkillUpgradeWhirlwind4,
     SkillUpgradeClone3, SkillUpgradeLeap4, SkillUpgradeOmnislash3, SkillUpgradeSlam3, SkillUpgradeSlam4,
     SkillUpgradeClone4, SkillUpgradeImplosion3, SkillUpgradeLeap2, SkillUpgradeClone2,
     SkillUpgradeImplosion4, SkillUpgradeOmnislash4, FullSplashDamage, MultikillCooldownReset,
     CoreBonusDamagePerHit, CoreBonusLife, CoreBonusSkillDamage, CoreBonusCoins, CoreBonusTokens,
     CoreBonusFrenzyDuration, BlinkTravel, Berserk, ExpExplosion, SummonCoinExplosion, AuraFullHpDamage,
     SummonCritterOnKill, Evasion, AllyBonusAttacksPerSecond, BerserkersBlood, ArmorBlockAll,
     AuraLowHpAttackSpeed, DamageBonusAll, BossResistWeaponDamage, BossResistSkillDamage,
     BossResistCriticalDamage, BossResistLifesteal, BossCriticalHit, BossDodge, BossStun, BossAuraIce,
     BossAuraCooldownSlow, BossAuraDamageOverTime, BossBonusSkillDamage, BossBonusWeaponDamage, BossBonusLife,
     BossBonusSpeed, BossBonusCooldown, BossBonusDamage, BossLifesteal, AllyBonusDamage, AllyBonusSpeed,
     CoinBonusActive, ManaBonusAll, DungeonBoostEnrageEnemies, DungeonBoostExplosion, DungeonBoostFrost,
     DungeonBoostPoison, DungeonBoostStun, ChesterChestDrop, DamageDeflection, PetBonusDamage, AllyHeal,
     MaxSpeed, BossLastHitDamageDeflect, SpeedDamageBonus, DualPets, ImplosionCooldownReset,
     RoosterSummonCritter, PetAuraBonus, AdditionalAdCoins, DamageMultiplierFrenzy, FrostImmunity,
     DamageMultiplierStunned, DamageMultiplierActiveClone, CritAfterDodge, PoisonDamageBonus, AtkProcPoison,
     PoisonEndExplosion, AtkProcFreeze, FreezeOnPetAttack, DamageMultiplierFrozen, CoinBonusOnMultikill,
     AuraArmorBonus, ChicksExplodeOnDeath, DamageMultiplierRoosterCritter, WoundedHeal,
     HealIncreasesAttackSpeed, ChanceToWebOnPetAttack, DamageMultiplierWebbed, SummonAtkSpeedBat,
     SummonAtkDmgBat, SummonAtkHealBat, DebuffImmunity, FrozenDamage, FrozenDamageBoost,
     SkillUpgradeSlideFreeze, SkillUpgradeSlideSpin, SummonCritterElfWeapon, SummonCritterElfArmor,
     SummonCritterElfCloak)
}  // namespace data
