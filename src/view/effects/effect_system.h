#pragma once
#include <vector>

#include "engine/motion/timed_line.h"
#include "player/characters/fighter.h"
#include "player/events/gameplay_events.h"
#include "view/effects/poolable_particle_system.h"

namespace data {
enum class EffectType : int;
}

namespace PlayerView {
// Plays effects at a place or on an object that moves.
class EffectSystem : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;

  // Plays an effect at a place, turned towards `forward`. Returns an empty Ref if this type has no effect, or
  // if content/Effects/names.txt allows no more of them at the moment.
  Ref<PoolableParticleSystem> playEffectStatic(Vector3 worldPos, data::EffectType,
                                               float startSizeMultiplier = 1, Vector3 forward = {});
  Ref<PoolableParticleSystem> playEffectFollow(SceneObject&, data::EffectType, float startSizeMultiplier = 1,
                                               float manualDuration = -1);
  // Plays an effect of content/Effects by its name, with this position, rotation and size.
  Ref<PoolableParticleSystem> playNamed(const std::string& effect, const Placement&);
  // Returns how many effects with this name are shown now.
  int countPlaying(const std::string& effect) const;
  // Stops the effect: no new particles appear, and the old ones fade out.
  void stopFollowEffect(Ref<PoolableParticleSystem>);
  // Removes all effects that follow this object, at once.
  void endEffectsFollowing(const SceneObject& leader);

  Ref<PoolableParticleSystem> getFollowParticleSystem(GameLogic::Fighter, data::EffectType) const;
  void setFollowParticleSystemsVisibility(GameLogic::Fighter, bool visible);

 private:
  void enabled() override;
  void disabled() override;
  void lateUpdate() override;
  void returnToPool(PoolableParticleSystem&);
  void onCue(const Cue&);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);

  std::vector<Ref<PoolableParticleSystem>> m_allParticleSystems;
};
}  // namespace PlayerView
