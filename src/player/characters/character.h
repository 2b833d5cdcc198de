#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/growing.h"
#include "player/characters/perk_instance.h"

namespace GameLogic {
// A character as the tables describe it. Each CharacterInstance in the fight points to its Character.
struct Character {
  FreeText Id;
  data::CharacterPrefab Prefab{};
  data::CharacterType Type{};
  data::AiBehaviourType CoreAiBehaviour{}, BossAiBehaviour{};
  std::vector<FreeText> BossAiParameters;
  data::PerkType BossPerk{};  // the extra perk that the character has when it is an elite boss
  // Seconds until a summoned helper dies by itself; perks can make this longer. 0: no limit.
  float LimitedLifetimeSeconds = 0;
  FreeText RangedProjectileId;  // the projectile that it shoots; empty: it attacks in melee

  // A perk of a pet. It works once the pet has reached the level `RankReq`.
  struct GatedPerk {
    int RankReq = 0;
    PerkInstance Perk;
    FIELDS(RankReq, Perk)
  };
  std::vector<GatedPerk> FixedPerks;
  // Only for pets: a factor of the damage that screens show for the pet. No file of the game sets it yet.
  float MainHeroDamagePerHitPct = 1;

  // The keys of texts that screens show for the character.
  TextKey Name, FlavorText, ExclusiveText;
  Sprite AvatarSprite;
  int Rarity = 0;

  // At most one of these pointers is set: to the character's row in one of the game's tables.
  const data::MonsterData* MonsterData = nullptr;  // set for a monster, also when it is a boss
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::IStatData& Stats() const;  // the stats of the table row; all 0 if there is none
  FIELDS(Id, Prefab, Type, CoreAiBehaviour, BossAiBehaviour, BossAiParameters, BossPerk,
         LimitedLifetimeSeconds, RangedProjectileId, FixedPerks, MainHeroDamagePerHitPct, Name, FlavorText,
         ExclusiveText, AvatarSprite, Rarity)
};
}  // namespace GameLogic
