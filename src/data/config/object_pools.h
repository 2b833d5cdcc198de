#pragma once

namespace data {
enum class CharacterPrefab : int;
enum class AudioSourceType : int;
enum class EffectType : int;
}  // namespace data

// These functions say which characters, sounds and effects are created once, and kept over hard resets.
namespace App::ConfigObjectPools {
bool isKeptInMemory(data::CharacterPrefab);  // nothing calls this one yet
// Whether the sound is kept in memory. AudioSystem::playSfx() plays only such sounds.
bool isKeptInMemory(data::AudioSourceType);
// Returns how many copies of the effect are created at the start; 0 if the effect is not kept in memory.
int PERSISTENT_PARTICLE_EFFECTS(data::EffectType);
}  // namespace App::ConfigObjectPools
