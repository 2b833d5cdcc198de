#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/growing.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// What all characters of one kind have in common.
struct Character {
  FreeText Id;
  data::CharacterPrefab Prefab{};
  data::CharacterType Type{};
  data::AiBehaviourType CoreAiBehaviour{}, BossAiBehaviour{};
  std::vector<FreeText> BossAiParameters;
  data::PerkType BossPerk{};         // the perk that it has as an elite boss
  float LimitedLifetimeSeconds = 0;  // for summoned helpers; 0: no limit
  FreeText RangedProjectileId;       // empty: it attacks in melee

  // A perk of a pet that works from a certain level on.
  struct GatedPerk {
    int RankReq = 0;
    PerkInstance Perk;
    FIELDS(RankReq, Perk)
  };
  std::vector<GatedPerk> FixedPerks;
  // Only for pets: their damage, as a share of the monster's.
  float MainHeroDamagePerHitPct = 1;

  // Texts and image for screens
  TextKey Name, FlavorText, ExclusiveText;
  Sprite AvatarSprite;
  int Rarity = 0;

  // The table row that describes this kind: one of MonsterData, EnemyData and PetData is set, and none for a
  // kind from a file of its own. A monster that rules a city is a defender with MonsterData.
  const data::MonsterData* MonsterData = nullptr;
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::StatData& Stats() const;  // all 0 without a row
  FIELDS(Id, Prefab, Type, CoreAiBehaviour, BossAiBehaviour, BossAiParameters, BossPerk,
         LimitedLifetimeSeconds, RangedProjectileId, FixedPerks, MainHeroDamagePerHitPct, Name, FlavorText,
         ExclusiveText, AvatarSprite, Rarity)
};
}  // namespace GameLogic
