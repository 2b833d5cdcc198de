#pragma once
#include "engine/space/collider.h"
#include "engine/space/navigation.h"
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Carries a character through the city: along its way, or wherever something throws it.
class PhysicsBody : public Component {
 public:
  Ref<CharacterInstance> AttachedCharacter;  // of this life
  const Ref<Walker> walker;
  const Ref<CharacterCapsule> capsule;

  PhysicsBody(Walker&, CharacterCapsule&);

  // Whether it looks where it wants to, or nearly so. Only then does it strike.
  bool rotatedEnoughForMovement() const;
  void setSolid(bool);  // or nothing touches it, and it does not walk
  void fit();           // takes the room that its size asks for

 private:
  void fixedStep() override;
  void update() override;
  void steer(const CharacterInstance&);
  void turn(const CharacterInstance&);
  void fly(Vector3 step);
};

float DistBetween(const CharacterInstance&, const CharacterInstance&);
float groundDistance(Vector3, Vector3);  // as seen from above
Vector3 groundDirection(Vector3 from, Vector3 to);
}  // namespace GameLogic
