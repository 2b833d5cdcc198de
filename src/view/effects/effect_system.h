#pragma once
#include <vector>

#include "engine/motion/timed_line.h"
#include "logic/characters/fighter.h"
#include "logic/events/gameplay_events.h"
#include "view/effects/poolable_particle_system.h"

namespace data {
enum class EffectType : int;
}

namespace PlayerView {
// Plays effects in the city: where something happens, or along with whoever moves.
class EffectSystem : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;

  // Turned so that it flies along `forward`, if there is one. An effect type that is not seen gives none.
  Ref<PoolableParticleSystem> playEffectStatic(Vector3 worldPos, data::EffectType,
                                               float startSizeMultiplier = 1, Vector3 forward = {});
  Ref<PoolableParticleSystem> playEffectFollow(SceneObject&, data::EffectType, float startSizeMultiplier = 1,
                                               float manualDuration = -1);
  // As content names it. It is as large and turned as the place says.
  Ref<PoolableParticleSystem> playNamed(const std::string& effect, const Placement&);
  void stopFollowEffect(Ref<PoolableParticleSystem>);  // throws no more, and fades
  void endFollowing(const SceneObject& leader);        // at once

  // ---- what goes along with a character
  Ref<PoolableParticleSystem> getFollowParticleSystem(GameLogic::Fighter, data::EffectType) const;
  void setFollowParticleSystemsVisibility(GameLogic::Fighter, bool visible);

 private:
  void enabled() override;
  void disabled() override;
  void lateUpdate() override;
  void giveBack(PoolableParticleSystem&);
  void onCue(const Cue&);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);

  std::vector<Ref<PoolableParticleSystem>> m_allParticleSystems;
};
}  // namespace PlayerView
