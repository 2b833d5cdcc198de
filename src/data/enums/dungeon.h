/*
 * Lists the values from which dungeons are described: directions, themes, boosts, blocks,
 * decorations, modifiers and rulesets. There is no logic here, just named numbers. A list without
 * explicit numbers counts up from 0, so a member put in the middle shifts the later ones. The
 * block types and decoration categories set some numbers by hand and leave gaps: WallCorner1B is
 * 41, WallEntrance2B follows as 42, and Wall1B starts again at 51.
 */
#pragma once
#include "engine/fields/fields.h"

namespace data {
// The order does not go round the compass: North is 0, East 1, West 2 and South 3, so adding 1 is
// not a quarter turn. Opposite directions add up to 3. MAX is 4, the number of directions, and not
// a direction itself. A zero value means North, not "no direction".
ENUM(CardinalDirectionType, North, East, West, South, MAX)

ENUM(DungeonThemeType, UNSPECIFIED, Theme001, Theme002, Theme003, Egypt)

ENUM(DungeonBoostType, None, EmptyBox, BuffBox, ExplosiveBox, ResourceBox)

ENUM(DungeonBlockType, UNSPECIFIED, FloorSmall = 100, FloorBig = 200, FloorBridge = 300, FloorSpecial = 400)

ENUM(DungeonDecoCategoryType, NONE, FloorDeco1B = 11, FloorDeco2B, Pillar1B = 20, Obstacle1B = 22,
     WallCorner1B = 41, WallEntrance2B, Wall1B = 51)

ENUM(DungeonDecoLayerType, Tournament, TournamentCloth)

ENUM(DungeonModifierType, NONE, AllyIncreasedDamage, BossIncreasedLife, CloneIncreasedDamage,
     DungeonBoostBoxBonusCoins, DungeonBoostBoxBonusSkillDamage, DungeonBoostBoxBonusWeaponDamage,
     DungeonBoostBoxBonusUniversalDamage, EnemiesCanSpawnWebbed, FreeSecondChance,
     GlobalCriticalHitDamageBonus, HeroDecreasedSkillCooldowns, HeroDoubleAttackDamage,
     HeroIncreasedCleaveDamagePct, HeroIncreasedSkillCooldowns, HeroLongerStuns, HeroMaxSpeed,
     HeroPostSkillIncreasedAttackDamage, HeroPostSkillIncreasedSkillDamage,
     HeroGreatlyIncreasedAttackDamageAfterMultikill, HeroSpurtBuffLastsLonger,
     HeroIncreasedAttackDamageWhenLowHP, HordeMaxSize, MonsterCritBlock, MonsterCanCrit, MonsterExploding,
     MonsterHeroResistance, MonsterIncreasedAttackSpeed, MonsterIncreasedDamage, MonsterIncreasedLife,
     MonsterNoCoins, MonsterSkillResistance, MonsterSkillDeflect, MonsterWeaponDeflect,
     MonsterWeaponResistance, MonsterFreeze, MonsterPoison, MonsterStun, NoItemTypeDropWeapon,
     NoItemTypeDropArmor, NoItemTypeDropCloak, ReviveStunsBosses, SmashablesStunEnemies,
     SmashablesPoisonEnemies, SmashablesResetCooldowns, SmashablesIncreaseSkillDamage,
     StartingItemLegionnaire, StartingItemBeast, StartingItemGoldie, StartingItemSpike, StartingItemSureshot,
     StartingItemGrande, StartingItemNightmare, StartingItemBaron, StartingItemMojo, StartingItemSnowflake,
     StartingItemTheFlow, StartingItemKarma, StartingItemLeech, StartingItemWitchHat, StartingItemBroom,
     StartingItemBonyCape, StartingItemJingleBell, StartingItemMerryVest, StartingItemJoyfulCloak)

ENUM(DungeonRulesetType, NONE, Ruleset001, Ruleset002, Ruleset003, Ruleset004, Ruleset005, Ruleset006,
     Ruleset007, Ruleset008, Ruleset009, Ruleset010, Ruleset011, Ruleset012, Ruleset013, Ruleset014,
     Ruleset015, Ruleset016)
}  // namespace data
