#pragma once
#include "engine/space/collider.h"
#include "engine/space/navigation.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
// Moves a character through the city: when it walks, and when a push or a skill throws it.
class PhysicsBody : public Component {
 public:
  Fighter AttachedCharacter;  // the character that has this body now
  const Ref<Walker> walker;
  const Ref<CharacterCapsule> capsule;

  PhysicsBody(Walker&, CharacterCapsule&);

  // Despite its name, returns whether the character need not turn any further before an attack.
  bool rotatedEnoughForMovement() const;
  void setSolidAndMobile(bool);  // false: nothing touches the character, and it cannot walk
  bool isSolid() const { return walker->isEnabled(); }
  // Gives the body the radius, the acceleration and other values that the tables have for AttachedCharacter.
  void adaptToCharacter();
  // Returns how many extra metres an attacker should keep away from this character. The game does not use
  // this yet.
  float ExclusionZone() const { return 0.3f * capsule->radius; }
  // Returns the width in metres of the ring from which others should attack this character. The game does not
  // use this yet.
  float AttackZoneSize() const { return 0.3f * capsule->radius; }

 private:
  void fixedStep() override;
  void update() override;
  void updateWalker(const CharacterInstance&);
  void turnGraduallyToFacing(const CharacterInstance&);
  void moveThrown(Vector3 step);
};

float groundDistance(Vector3, Vector3);  // ignores the difference in height
Vector3 groundDirection(Vector3 from, Vector3 to);

namespace PhysicsUtil {
float DistBetween(const CharacterInstance&, const CharacterInstance&);
float DistBetween(const CharacterInstance&, Vector3 worldPt);

void ApplyDrag(Vector3& velocity, float dragPerSecond, float time);
// Whether anything in these layers is at most `distDown` metres below `pos`.
bool IsOnSurface(Scene&, Vector3 pos, float distDown, LayerMask = AllLayers);
bool IsOnSurfaceSphereCast(Scene&, Vector3 pos, float distDown, float radius, LayerMask = AllLayers);
}  // namespace PhysicsUtil
}  // namespace GameLogic
