#pragma once
#include <map>
#include <vector>

#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "view/characters/character_view.h"
#include "view/events.h"

namespace data {
enum class EffectType : int;
enum class SkillAnimationType : int;
}  // namespace data

namespace PlayerView {
class CharacterViewManager;
class PoolableParticleSystem;

// Shows what happens to characters in the game logic: their views attack, stagger, are thrown or cheer.
class CharacterReactions : public Component {
 private:
  using Character = GameLogic::Fighter;
  void enabled() override;

  void onMeleeAttackStarted(const GameLogic::MeleeAttack&);
  void onRangedAttackStarted(const GameLogic::RangedAttack&);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onKilled(const GameLogic::Kill&);
  bool mayFlyToCamera();
  void onLastBossKilled(Character killer);
  void onKilledByFootstep(const GameLogic::Kill&);
  void onDeadBodyShrinks(Character);
  void onEnters(Character);
  void onLeaves(Character);
  void onRevived(Character);
  void onConditionChanged(Character, data::CharacterCondition, bool hasItNow);
  void onBuffChanged(Character, Ref<GameLogic::Buff>);
  void onSkillActivated(const GameLogic::SkillExecutionStats&);
  void onSquadStatUpped(data::BaseStat, int ranks, bool free);
  void onAnimationEvent(AnimationEventIdentifier);
  void onSkillPlayed(Character, data::SkillAnimationType);
  void onBuildupCompleted(const GameLogic::SkillExecutionStats&);
  void onChargeUp(Character boss, float chargeTime, float castTime);
  void onSkillBroken(Character boss);

  CharacterViewManager& views() const;
  Ref<CharacterView> viewOf(Character) const;
  void send(Character, AnimationTriggerEvent, const AnimationFilterData& = {}) const;
  void playDeathEffects(const CharacterView&, const GameLogic::Kill&) const;
  void showChargedHit(CharacterView&, const GameLogic::DealtDamage&);
  void showBossHit(CharacterView&, const GameLogic::DealtDamage&);
  void showMachineDamage(const CharacterView&, const GameLogic::DealtDamage&);
  // Plays an effect at the character's feet, larger for a larger character.
  void playAt(const CharacterView&, data::EffectType, float size = 1) const;

  std::vector<double> m_flewToCamera;  // game times at which defenders were lately thrown towards the camera
  std::map<const CharacterView*, Ref<PoolableParticleSystem>> m_smoke;  // smoke and fire of damaged machines
};
}  // namespace PlayerView
