#pragma once
#include "data/enums/characters.h"
#include "data/enums/effects.h"
#include "data/enums/sounds.h"

// What is used all the time is made once and kept over hard resets.
namespace App::ConfigObjectPools {
constexpr bool isPersistent(data::CharacterPrefab prefab) {
  using enum data::CharacterPrefab;
  return (prefab > Monsters_Min && prefab < Monsters_Max) || prefab == Comet;
}
bool isPersistent(data::AudioSourceType);  // the others are never played as effects
int PERSISTENT_PARTICLE_EFFECTS(
    data::EffectType);  // how many are made at once; 0 for those that are not kept
}  // namespace App::ConfigObjectPools
