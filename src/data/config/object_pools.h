#pragma once

namespace data {
enum class CharacterPrefab : int;
enum class AudioSourceType : int;
enum class EffectType : int;
}  // namespace data

// Settings for characters, sounds and visual effects, such as how many copies of an effect are created at a
// time.
namespace App::ConfigObjectPools {
bool isKeptInMemory(data::CharacterPrefab);  // only tests use it
// Whether AudioSystem::playSfx() may play the sound.
bool canPlayAsSfx(data::AudioSourceType);
// Returns how many copies of the effect the pool creates at a time. 0: the default number, and the copies may
// be destroyed after a run.
int PERSISTENT_PARTICLE_EFFECTS(data::EffectType);
}  // namespace App::ConfigObjectPools
