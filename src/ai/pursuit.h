#pragma once
#include "ai/behaviour.h"

namespace AiView {
// Lets the character run towards its target or, if it has none, towards ManualTargetPos.
class PursuitAiBehaviour : public AiBehaviour {
 public:
  // Whether the target is in range. Set by update().
  bool WithinAttackDistance = false;
  // Whether the target is in range and in sight. Always false for characters that attack in melee.
  bool LineOfSightToTargetCharacter = false;

  using AiBehaviour::AiBehaviour;
  void update(float dt) override;
  bool canStrike() const;  // whether the target is in range and the character has turned to it
  bool canShoot() const { return canStrike() && LineOfSightToTargetCharacter; }

 private:
  // Whether the character should give up its way to ManualTargetPos, because it has hardly moved for some
  // seconds.
  bool isStuck();

  std::optional<Vector3> m_destination;
  Vector3 m_lastProgressPlace;  // position from which isStuck() measures how far the character has moved
  double m_lastProgressTime = 0;
};
}  // namespace AiView
