#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace AiView {
using GameLogic::CharacterInstance, GameLogic::Fighter;

// Decides what one character does, several times a second. It acts only through the commands of logic/. Many
// behaviours consist of smaller ones for the same character: one chooses the target, another one attacks it.
class AiBehaviour {
 public:
  const Fighter Character;

  explicit AiBehaviour(Fighter character) : Character(character) {}
  virtual ~AiBehaviour() = default;
  AiBehaviour(const AiBehaviour&) = delete;

  // For timers. Called regularly, also while the character cannot act.
  virtual void preUpdate(float /*dt*/) {}
  // Decides what the character does next. Called only while it is free to act.
  virtual void update(float dt) = 0;
};

// ---- Functions for several behaviours
void stand(CharacterInstance&);  // stops the character, which keeps looking in the same direction
// Sends the character to this place. It forgets its target.
void goTo(CharacterInstance&, Vector3 place);
// Whether the character can walk all the way to this place.
bool canReach(const CharacterInstance&, Vector3 place);
// Whether the character has yet to arrive at its ManualTargetPos.
bool isOnItsWay(const CharacterInstance&);
double now(const CharacterInstance&);  // the fixed time in seconds, from the character's clock
}  // namespace AiView
