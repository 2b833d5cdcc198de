#pragma once
#include "core/pools/typed_object_pool.h"

namespace data {
enum class CharacterPrefab : int;
struct ArtResourceSystem;
}  // namespace data

namespace PlayerView {
using AudioTypedObjectPool = ObjectPool<class PoolableAudioSource>;

// Gives access to the systems that show the game and play its sounds. A Ref is empty while its system does
// not exist.
struct Binder {
  static inline Ref<class RoomView> RoomView;
  static inline Ref<class EffectSystem> EffectSystem;
  static inline Ref<class AudioSystem> AudioSystem;
  static inline Ref<class DungeonHud> DungeonHud;
  static inline std::shared_ptr<const data::ArtResourceSystem> ArtResources;

  // Holds each system that has no member of its own in this struct, such as System<MenuSystem>. New systems
  // need no declaration here.
  template <class T>
  static inline Ref<T> System;

  // This object pool and those below are kept when the game restarts within the program.
  static inline TypedObjectPool<class CharacterView, data::CharacterPrefab>* CharacterViewPool = nullptr;
  static inline TypedObjectPool<class PoolableParticleSystem, std::string>* ParticleEffectPool = nullptr;
  static inline AudioTypedObjectPool* PersistentAudioSourcePool = nullptr;
  static inline ObjectPool<class HpIndicator>* HpIndicatorPool = nullptr;
  static inline ObjectPool<class CombatTextIngame>* CombatTextPoolIngame = nullptr;
};
}  // namespace PlayerView
