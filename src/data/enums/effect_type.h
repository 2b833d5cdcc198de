#pragma once
#include "data/enums/growing.h"

namespace data {
// Types of visual effects. Effects/names.txt in content/ says which effect is played for each type.
GROWING_ENUM(EffectType, NONE, PlayerCharacterDeath, MonsterAttackHit, SkeletonDeath, NomadDeath, HoundDeath,
             SupportCharacterDeath, AttackSwing, BossParticles, GenericGlow, SlimeDeath, Skill_Blast,
             Skill_Heal, Skill_Whirlwind, Skill_Whirlwind_Buildup, Skill_Leap, Skill_Leap_Buildup,
             Skill_Leap_PostBuildup, Skill_Dash_Buildup, Skill_Dash_Hit, Skill_Vanish, Skill_Omnislash_Hit,
             Skill_Implosion, Skill_Implosion_Blast, Skill_Shield, Skill_Slam_Buildup, Skill_CloneSmoke,
             Skill_BossSummoner_Buildup, Skill_BossDefender, Skill_BossLeader_Buildup, Skill_BossSplitter,
             Skill_PoisonPuff, Weather_Snowstorm, Weather_Confetti, Projectile_Orb, Projectile_Orb_Hit,
             Projectile_Fireball, Projectile_Fireball_Hit, Projectile_Slam, Projectile_Slam_Hit,
             Projectile_Cluster, Projectile_Cluster_Hit, Projectile_Dragonball, Projectile_Dragonball_Hit,
             Projectile_Frostball, Projectile_Frostball_Hit, Projectile_Bubbles, Projectile_Bubbles_Hit,
             Projectile_Splinters1, Projectile_Splinters1_Hit, Projectile_Splinters2,
             Projectile_Splinters2_Hit, Projectile_Ink, Projectile_Ink_Hit, Projectile_Coins,
             Projectile_Coins_Hit, FlyToHudStart, CharacterRevive, UI_Bling, UI_BoxPlosion, UI_ChestPlosion,
             Boost_Midas, Boost_Shield, Boost_Xp, Boost_Damage, Boost_Speed, CritterSummon, Aura_Ice,
             Aura_DamageBonus, Aura_Healing, Aura_Mana, Debuff_Ice, Stun, Teleport, Blink, Charmed, Confused,
             Poisoned, Webbed, Skill_Whirlwind_Upgrade1, Skill_Whirlwind_Upgrade2, Skill_Whirlwind_Upgrade4,
             Skill_Omnislash_Hit_Upgrade1, Skill_Omnislash_Hit_Upgrade3, Skill_Omnislash_Hit_Upgrade4,
             Aura_Decoy, Skill_ShieldMagic, RatDeath, CrocodileDeath, ShroomDeath, GoblinDeath, YetiDeath,
             Projectile_Rock, Projectile_Rock_Hit, Skill_Whirlwind_Upgrade3, Attack_Moose, Attack_Ram,
             Pet_Leap, BarrelBreak, CacheBreak, UrnBreak, BlastExplosion, FrostExplosion, GoldExplosion,
             PoisonExplosion, PoofExplosion, StunExplosion, Skill_Slam_Pet, WildBossTargetingReticule,
             ConfettiExplosion, PumpkinBreak, ChristmasDecoReveal, Projectile_Feathers,
             Projectile_Feathers_Hit, Rooster_fireTail, Skill_Whirlwind_Rooster, Journey_Item_Blink,
             Journey_Item_Drop, GenericGlow2, Ascension_Ascend, PetAura_GoldBooster, HorusDeath, ScarabDeath,
             Projectile_Horus, Projectile_Horus_Hit, Projectile_Scarab, Projectile_Scarab_Hit,
             Skill_Slide_UpgradeSpin, SoldierBullet_VFX, SoldierBulletContact_VFX, soldier_s1_01_grenade,
             SoldierGrenade_VFX, SoldierSniperBullet_VFX, JeepBullet_VFX, JeepBulletContact_VFX,
             JeepMuzzleFlash_VFX, generic_rocket_01, TankBullet_VFX, TankBulletContact_VFX,
             TankMuzzleFlash_VFX, AttackDroneLaser_VFX, AttackDroneContact_VFX, PetBullet_VFX,
             PetBulletContact_VFX, PetBulletSpawn_VFX, Support_Tank_Laser_Attack_VFX,
             Support_Tank_Contact_VFX, Propdeathbillboard_VFX, explosion_enemydeath_01_Blue,
             explosion_extra_explosion_blue, Enemy_Spawn_Short, Weather_HeavyRain, Weather_Rain,
             Weather_Embers, Weather_Leaves, Weather_Petals, Weather_Bubbles, Weather_Fireflies)
}  // namespace data
