#pragma once
#include "engine/fields/fields.h"

namespace data {
// Sounds that stand for one another, so that a blow does not sound the same twice.
ENUM(AudioGroupType, UNSPECIFIED, SfxGrpAmbience_RandomHalloween, SfxGameplay_DinoHit, SfxGameplay_GorillaHit,
     SfxGameplay_MothHit, SfxGameplay_TortoiseHit, SfxGameplay_BlobHit, SfxGameplay_DragonHit,
     SfxGameplay_RoboHit, SfxGameplay_AlienHit, SfxGameplay_PlantHit, SfxGameplay_YetiHit, SfxGameplay_PigHit,
     SfxGameplay_RabbitHit, SfxGameplay_DinoAttack, SfxGameplay_GorillaAttack, SfxGameplay_MothAttack,
     SfxGameplay_TortoiseAttack, SfxGameplay_BlobAttack, SfxGameplay_DragonAttack, SfxGameplay_RoboAttack,
     SfxGameplay_AlienAttack, SfxGameplay_PlantAttack, SfxGameplay_YetiAttack, SfxGameplay_PigAttack,
     SfxGameplay_RabbitAttack, SfxGameplay_DinoFootStep, SfxGameplay_GorillaFootStep,
     SfxGameplay_MothFootStep, SfxGameplay_TortoiseFootStep, SfxGameplay_BlobFootStep,
     SfxGameplay_DragonFootStep, SfxGameplay_RoboFootStep, SfxGameplay_AlienFootStep,
     SfxGameplay_PlantFootStep, SfxGameplay_YetiFootStep, SfxGameplay_PigFootStep, SfxGameplay_RabbitFootStep,
     SfxGameplay_Soldier_Vocalisation, SfxGameplay_Soldier_Death, SfxGameplay_Soldier_Rifle_Attack_fire,
     SfxGameplay_Soldier_Rifle_Attack_hit, SfxGameplay_Soldier_GrenadeLauncher_Attack_fire,
     SfxGameplay_Soldier_GrenadeLauncher_Attack_hit, SfxGameplay_Soldier_Sniper_Attack_fire,
     SfxGameplay_Soldier_Sniper_Attack_hit, SfxGameplay_CombatJeep_Vocalisation, SfxGameplay_CombatJeep_Death,
     SfxGameplay_CombatJeep_MountedGun_Attack_fire, SfxGameplay_CombatJeep_MountedGun_Attack_hit,
     SfxGameplay_CombatJeep_TwoMountedGuns_Attack_fire, SfxGameplay_CombatJeep_TwoMountedGuns_Attack_hit,
     SfxGameplay_CombatJeep_MountedCannon_Attack_fire, SfxGameplay_CombatJeep_MountedCannon_Attack_hit,
     SfxGameplay_MechBoss_01_AttackCast, SfxGameplay_MechBoss_01_AttackHit, SfxGameplay_MechBoss_01_SkillCast,
     SfxGrpGameplay_ResourceCoin, SfxGrpGameplay_ResourceDiamond, SfxGrpGameplay_FrenzyTeleport,
     SfxGameplay_BuildingCollapsingSmall, SfxGameplay_BuildingCollapsingMedium,
     SfxGameplay_BuildingCollapsingLarge, SfxGameplay_BuildingDamageSmall, SfxGameplay_BuildingDamageMedium,
     SfxGameplay_BuildingDamageLarge, SfxGameplay_BuildingHitSmall, SfxGameplay_BuildingHitMedium,
     SfxGameplay_BuildingHitLarge, SfxGrpGameplay_SmashPoison, SfxGrpUi_CardDeal, SfxGrpUi_ItemRankUp,
     SfxGrpUi_Reroll, SfxGrpUi_ResourceCoin, SfxGrpUi_ResourceDiamond, SfxGrpUi_BookOpen, SfxGrpUi_BookClose,
     SfxGrpUi_BookTurn, SfxGrpUi_ClockTick, SfxGrpUi_DungeonDrop, SfxGrpUi_UpgradeSquad, SfxGrpUi_Pips)
}  // namespace data
