#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/growing.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// A kind of character, as the tables describe it.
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
  // A factor for the damage that screens show for a pet. No file sets it yet.
  float MainHeroDamagePerHitPct = 1;

  // The keys of texts that screens show for the character.
  TextKey Name, FlavorText, ExclusiveText;
  Sprite AvatarSprite;
  int Rarity = 0;

  // The character's table row. At most one of these three pointers is set.
  const data::MonsterData* MonsterData = nullptr;  // set for a monster, also when it is a boss
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::StatData& Stats() const;  // the stats in the table row; all 0 if the character has no row
  FIELDS(Id, Prefab, Type, CoreAiBehaviour, BossAiBehaviour, BossAiParameters, BossPerk,
         LimitedLifetimeSeconds, RangedProjectileId, FixedPerks, MainHeroDamagePerHitPct, Name, FlavorText,
         ExclusiveText, AvatarSprite, Rarity)
};
}  // namespace GameLogic
