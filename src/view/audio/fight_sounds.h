#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "logic/events/skill_events.h"
#include "view/events.h"

namespace PlayerView {
// What the fight sounds like: steps, blows, shots, cries and falls.
class FightSounds : public Component {
  void enabled() override;
  void onMeleeAttackStarted(const GameLogic::MeleeAttack&);
  void onMeleeAttackContact(const GameLogic::MeleeAttack&);
  void onRangedAttackStarted(const GameLogic::RangedAttack&);
  void onProjectileCollided(Ref<GameLogic::Projectile>, Ref<Collider>);
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onKilled(const GameLogic::Kill&);
  void onRevived(GameLogic::Fighter);
  void onEnters(GameLogic::Fighter);
  void onTargetUpdated(GameLogic::Fighter, GameLogic::Fighter oldTarget);
  void onPreBlink(GameLogic::Fighter);
  void onSkillActivated(const GameLogic::SkillUse&);
  void onAnimationEvent(AnimationEventIdentifier);
  Routine<> playRabbitHops(GameLogic::Fighter rabbit);  // its great skill lands four times

  double m_hurtsAgain = 0;  // when the monster may cry out again
};

// What a house of a size (0 and 1 small, 2, 3 large) sounds like when it is struck, cracks and falls.
void onBuildingHit(int size, Vector3 at);
void onBuildingDamage(int size, Vector3 at);
void onBuildingDestroy(int size, Vector3 at);
}  // namespace PlayerView
