#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace AiView {
using GameLogic::CharacterInstance, GameLogic::Fighter;

// Decides several times a second what one character does, and acts only through the commands of logic/. Many
// behaviours are made of smaller ones for the same character: one chooses the target, another one attacks it.
class AiBehaviour {
 public:
  const Fighter Character;

  explicit AiBehaviour(Fighter character) : Character(character) {}
  virtual ~AiBehaviour() = default;
  AiBehaviour(const AiBehaviour&) = delete;

  virtual void preUpdate(float /*dt*/) {}  // also while the character cannot act: for timers
  virtual void update(float dt) = 0;       // only while the character is free to act
};

// ---- Helpers of several behaviours
void stand(CharacterInstance&);                          // stops, and keeps looking in the same direction
void goTo(CharacterInstance&, Vector3 place);            // and forgets its target
bool canReach(const CharacterInstance&, Vector3 place);  // on foot, all the way
bool isOnItsWay(const CharacterInstance&);               // has not arrived at its ManualTargetPos yet
double now(const CharacterInstance&);                    // seconds of fixed time
}  // namespace AiView
