#pragma once
#include "engine/fields/fields.h"

namespace data {
// Groups of sounds that can replace each other, so that a hit does not always sound the same.
ENUM(AudioGroupType, UNSPECIFIED, SfxGameplay_Soldier_Vocalisation, SfxGameplay_Soldier_Death,
     SfxGameplay_Soldier_Rifle_Attack_fire, SfxGameplay_Soldier_Rifle_Attack_hit,
     SfxGameplay_Soldier_GrenadeLauncher_Attack_fire, SfxGameplay_Soldier_GrenadeLauncher_Attack_hit,
     SfxGameplay_CombatJeep_Vocalisation, SfxGameplay_CombatJeep_Death,
     SfxGameplay_CombatJeep_MountedGun_Attack_fire, SfxGameplay_CombatJeep_MountedGun_Attack_hit,
     SfxGameplay_CombatJeep_MountedCannon_Attack_fire, SfxGameplay_CombatJeep_MountedCannon_Attack_hit,
     SfxGameplay_MechBoss_01_AttackCast, SfxGameplay_MechBoss_01_AttackHit, SfxGameplay_MechBoss_01_SkillCast,
     SfxGrpGameplay_ResourceCoin, SfxGrpGameplay_ResourceDiamond, SfxGrpGameplay_FrenzyTeleport,
     SfxGameplay_BuildingCollapsingSmall, SfxGameplay_BuildingCollapsingMedium,
     SfxGameplay_BuildingCollapsingLarge, SfxGameplay_BuildingDamageSmall, SfxGameplay_BuildingDamageMedium,
     SfxGameplay_BuildingDamageLarge, SfxGameplay_BuildingHitSmall, SfxGameplay_BuildingHitMedium,
     SfxGameplay_BuildingHitLarge, SfxGrpUi_ResourceCoin, SfxGrpUi_ResourceDiamond, SfxGrpUi_BookOpen,
     SfxGrpUi_BookClose, SfxGrpUi_BookTurn, SfxGrpUi_ClockTick, SfxGrpUi_DungeonDrop, SfxGrpUi_UpgradeSquad,
     SfxGrpUi_Pips)
}  // namespace data
