#pragma once
#include "engine/space/collider.h"
#include "engine/space/navigation.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
// Carries a character through the city: along its way, or wherever something throws it.
class PhysicsBody : public Component {
 public:
  Fighter AttachedCharacter;  // of this life
  const Ref<Walker> walker;
  const Ref<CharacterCapsule> capsule;

  PhysicsBody(Walker&, CharacterCapsule&);

  // Whether it looks where it wants to, or nearly so. Only then does it strike.
  bool rotatedEnoughForMovement() const;
  void setSolid(bool);  // or nothing touches it, and it does not walk
  bool isSolid() const { return walker->isEnabled(); }
  void fit();  // takes the room that its size asks for
  // Beyond its attack range nobody comes nearer than this, and strikes from at most twice as far.
  float ExclusionZone() const { return 0.3f * capsule->radius; }
  float AttackZoneSize() const { return 0.3f * capsule->radius; }

 private:
  void fixedStep() override;
  void update() override;
  void steer(const CharacterInstance&);
  void turn(const CharacterInstance&);
  void fly(Vector3 step);
};

float DistBetween(const CharacterInstance&, const CharacterInstance&);
float DistBetween(const CharacterInstance&, Vector3 worldPt);
float groundDistance(Vector3, Vector3);  // as seen from above
Vector3 groundDirection(Vector3 from, Vector3 to);

void ApplyDrag(Vector3& velocity, float dragPerSecond, float time);
// Whether there is something of the mask below a point; with a radius a ball must meet it.
bool IsOnSurface(Scene&, Vector3 pos, float distDown, LayerMask = AllLayers);
bool IsOnSurfaceSphereCast(Scene&, Vector3 pos, float distDown, float radius, LayerMask = AllLayers);
}  // namespace GameLogic
