#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace AiView {
using GameLogic::CharacterInstance, GameLogic::Fighter;

// What one character does by itself. It decides several times a second, and acts only through commands.
// Larger behaviours are put together from smaller ones, which think for the same character.
class AiBehaviour {
 public:
  const Fighter Character;

  explicit AiBehaviour(Fighter character) : Character(character) {}
  virtual ~AiBehaviour() = default;
  AiBehaviour(const AiBehaviour&) = delete;

  virtual void preUpdate(float /*dt*/) {}  // goes on while the character can do nothing, too
  virtual void update(float dt) = 0;       // decides
};

// ---- what several of them do
void stand(CharacterInstance&);                          // where it is, and looks where it did
void goTo(CharacterInstance&, Vector3 place);            // without aiming at anybody
bool canReach(const CharacterInstance&, Vector3 place);  // on foot, to the very spot
bool isOnItsWay(const CharacterInstance&);               // to where it was sent
double now(const CharacterInstance&);                    // in fixed time
}  // namespace AiView
