#pragma once
#include <string>

#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/skills/skill_tables.h"

namespace GameLogic {
// A kind of character: what all of them have in common.
struct Character {
  std::string Id;
  data::CharacterPrefab Prefab{};
  data::CharacterType Type{};
  data::AiBehaviourType CoreAiBehaviour{};
  data::PerkType BossPerk{};         // as an elite boss
  float LimitedLifetimeSeconds = 0;  // of one that is summoned; 0: unlimited

  // The row that it comes from: one of these three. A monster that holds a city fights as a defender, too.
  const data::MonsterData* MonsterData = nullptr;
  const data::EnemyData* EnemyData = nullptr;
  const data::PetData* PetData = nullptr;

  const data::StatData& Stats() const;
};
}  // namespace GameLogic
