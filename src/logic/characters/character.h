#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/growing.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// A kind of character: what all of them have in common.
struct Character {
  FreeText Id;
  data::CharacterPrefab Prefab{};
  data::CharacterType Type{};
  data::AiBehaviourType CoreAiBehaviour{}, BossAiBehaviour{};
  std::vector<FreeText> BossAiParameters;
  data::PerkType BossPerk{};         // as an elite boss
  float LimitedLifetimeSeconds = 0;  // of one that is summoned; 0: unlimited
  FreeText RangedProjectileId;       // empty: it strikes with its own hands

  // Of pets: perks that work from a tier of evolution on, and its share of the monster's damage
  struct GatedPerk {
    int RankReq = 0;
    PerkInstance Perk;
    FIELDS(RankReq, Perk)
  };
  std::vector<GatedPerk> FixedPerks;
  float MainHeroDamagePerHitPct = 1;

  // What screens say about it
  TextKey Name, FlavorText, ExclusiveText;
  Sprite AvatarSprite;
  int Rarity = 0;

  // The row that it comes from: one of these three, or none if it stands in a file of its own. A monster that
  // holds a city fights as a defender, too.
  const data::MonsterData* MonsterData = nullptr;
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::StatData& Stats() const;  // all 0 without a row
  FIELDS(Id, Prefab, Type, CoreAiBehaviour, BossAiBehaviour, BossAiParameters, BossPerk,
         LimitedLifetimeSeconds, RangedProjectileId, FixedPerks, MainHeroDamagePerHitPct, Name, FlavorText,
         ExclusiveText, AvatarSprite, Rarity)
};
}  // namespace GameLogic
