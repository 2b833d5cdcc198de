#pragma once

namespace data {
enum class CharacterPrefab : int;
enum class AudioSourceType : int;
enum class EffectType : int;
}  // namespace data

// What is used all the time is made once and kept over hard resets.
namespace App::ConfigObjectPools {
bool isPersistent(data::CharacterPrefab);
// The others are never played as effects.
bool isPersistent(data::AudioSourceType);
// How many are made at once; 0 for those that are not kept.
int PERSISTENT_PARTICLE_EFFECTS(data::EffectType);
}  // namespace App::ConfigObjectPools
