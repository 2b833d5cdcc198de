#pragma once

namespace data {
enum class CharacterPrefab : int;
enum class AudioSourceType : int;
enum class EffectType : int;
}  // namespace data

// These functions say which characters, sounds and effects the game keeps in memory.
namespace App::ConfigObjectPools {
bool isKeptInMemory(data::CharacterPrefab);  // only tests use it
// Whether the sound is kept in memory. AudioSystem::playSfx() plays only such sounds.
bool isKeptInMemory(data::AudioSourceType);
// Returns how many copies of the effect the pool creates at a time; 0 if the pool does not keep them after
// the run.
int PERSISTENT_PARTICLE_EFFECTS(data::EffectType);
}  // namespace App::ConfigObjectPools
