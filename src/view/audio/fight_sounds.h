#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/events/combat_events.h"
#include "logic/events/gameplay_events.h"
#include "view/events.h"

namespace PlayerView {
// What the fight sounds like: steps, blows, shots, falls and the music.
class FightSounds : public Component {
  void enabled() override;
  void onMeleeAttackStarted(const GameLogic::MeleeAttack&);
  void onMeleeAttackContact(const GameLogic::MeleeAttack&);
  void onRangedAttackStarted(const GameLogic::RangedAttack&);
  void onKilled(const GameLogic::Kill&);
  void onRevived(GameLogic::Fighter);
  void onEnters(GameLogic::Fighter);
  void onAnimationEvent(AnimationEventIdentifier);
  void onGameplayStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
};
}  // namespace PlayerView
