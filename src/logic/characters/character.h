#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/growing.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// A character as the tables describe it, such as the defender "soldier_s1_01". Each CharacterInstance in the
// fight is made from a Character, and points to it.
struct Character {
  FreeText Id;
  data::CharacterPrefab Prefab{};
  data::CharacterType Type{};
  data::AiBehaviourType CoreAiBehaviour{}, BossAiBehaviour{};
  std::vector<FreeText> BossAiParameters;
  data::PerkType BossPerk{};         // the extra perk that the character has when it is an elite boss
  float LimitedLifetimeSeconds = 0;  // seconds until a summoned helper dies by itself; 0: no limit
  FreeText RangedProjectileId;       // the projectile that it shoots; empty: it attacks in melee

  // A perk of a pet. It works once the pet has reached the level `RankReq`.
  struct GatedPerk {
    int RankReq = 0;
    PerkInstance Perk;
    FIELDS(RankReq, Perk)
  };
  std::vector<GatedPerk> FixedPerks;
  // Only for pets. Screens show a pet's damage as the damage of the active monster, multiplied by the pet's
  // AttackDamage and by this factor. No file of the game sets the factor yet.
  float MainHeroDamagePerHitPct = 1;

  // The keys of texts that screens show for the character.
  TextKey Name, FlavorText, ExclusiveText;
  Sprite AvatarSprite;
  int Rarity = 0;

  // The row of the table that describes the character. Monsters have MonsterData, also when they fight as
  // bosses. Pets have PetData, all others EnemyData. The other two pointers are null. All three are null for
  // a character that comes from a CSV or JSON file.
  const data::MonsterData* MonsterData = nullptr;
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::StatData& Stats() const;  // the stats of the table row; all 0 if there is none
  FIELDS(Id, Prefab, Type, CoreAiBehaviour, BossAiBehaviour, BossAiParameters, BossPerk,
         LimitedLifetimeSeconds, RangedProjectileId, FixedPerks, MainHeroDamagePerHitPct, Name, FlavorText,
         ExclusiveText, AvatarSprite, Rarity)
};
}  // namespace GameLogic
