#pragma once
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace AiView {
using GameLogic::CharacterInstance, GameLogic::Fighter;

// Decides what one character does. Many behaviours contain smaller ones, for example to choose the target.
class AiBehaviour {
 public:
  const Fighter Character;

  explicit AiBehaviour(Fighter character) : Character(character) {}
  virtual ~AiBehaviour() = default;
  AiBehaviour(const AiBehaviour&) = delete;

  // Advances timers. Called several times a second, also while the character is stunned or uses a skill.
  virtual void preUpdate(float /*dt*/) {}
  // Decides what the character does next. Called only while it is free to act.
  virtual void update(float dt) = 0;
};

// Stops the character, which keeps looking in the same direction, and sets its IsInAttackMode to false.
void stopAndLeaveAttackMode(CharacterInstance&);
// Sends the character to this place, and clears its target.
void goTo(CharacterInstance&, Vector3 place);
// Whether the character can walk all the way to this place.
bool canReach(const CharacterInstance&, Vector3 place);
// Whether the character has been sent to a place (ManualTargetPos) and is still more than 1 m away from it.
bool isOnItsWay(const CharacterInstance&);
double now(const CharacterInstance&);  // returns Clock::fixedTime of the character's clock, in seconds
}  // namespace AiView
