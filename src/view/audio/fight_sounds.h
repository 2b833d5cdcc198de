#pragma once
#include "engine/scene/component.h"
#include "fight/events/combat_events.h"
#include "fight/events/skill_events.h"
#include "player/characters/fighter.h"
#include "view/events.h"

namespace PlayerView {
// Plays the sounds of the fight, such as steps, attacks, shots and cries.
class FightSounds : public Component {
  void enabled() override;
  void update() override;
  void onMeleeAttackStarted(const GameLogic::MeleeAttack&);
  void onMeleeAttackContact(const GameLogic::MeleeAttack&);
  void onRangedAttackStarted(const GameLogic::RangedAttack&);
  void onProjectileCollided(Ref<GameLogic::Projectile>, Ref<Collider>);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onKilled(const GameLogic::Kill&);
  void onRevived(GameLogic::Fighter);
  void onEnters(GameLogic::Fighter);
  void onSwapStarted(bool isInBossFight);
  void onTargetUpdated(GameLogic::Fighter, GameLogic::Fighter oldTarget);
  void onPreBlink(GameLogic::Fighter);
  void onSkillActivated(const GameLogic::SkillExecutionStats&);
  void onAnimationEvent(AnimationEventIdentifier);
  // Plays a sound for each of the four thumps in the rabbit's third skill, a second apart.
  Routine<> playRabbitHops(GameLogic::Fighter rabbit);

  double m_hurtsAgain = 0;  // game time from which the monster may cry out at a hit again
};

// Play the sound of a house that is hit, cracks or collapses. `size`: the house's height, from 1 (low) to 3
// (high).
void onBuildingHit(int size, Vector3 at);
void onBuildingDamage(int size, Vector3 at);
void onBuildingDestroy(int size, Vector3 at);
}  // namespace PlayerView
