#pragma once
#include "fight/events/combat_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "view/effects/poolable_particle_system.h"

namespace data {
enum class EffectType : int;
}

namespace PlayerView {
// Plays the effects of the fight, such as hits, shots and won coins. NewEffectSystem plays those of skills.
class FightEffects : public Component {
 private:
  using Character = GameLogic::Fighter;
  void enabled() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void showHitOnBoss(const GameLogic::DealtDamage&);
  void onProjectileSpawned(Ref<GameLogic::Projectile>);
  void onProjectileCollided(Ref<GameLogic::Projectile>, Ref<Collider>);
  void endEffectsFollowing(Ref<GameLogic::Projectile>);
  void onResourcesGained(const GameLogic::ResourceGain&);
  void onCharacterSpawned(Character);
  void onCharacterPreBlink(Character);

  void onBuffChanged(Character, Ref<GameLogic::Buff>);
  void refreshCharacterAuraEffects(Character);
  void refreshAuraEffect(Character, data::EffectType, bool auraActive);

  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onFloorProgression();
  void updateWeather(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void PlayWeather(const GameLogic::ActiveDungeon&);
  void StopWeather();

  Ref<PoolableParticleSystem> m_activeWeather;
};
}  // namespace PlayerView
