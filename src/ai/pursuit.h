#pragma once
#include "ai/behaviour.h"

namespace AiView {
// Runs to the target until that is in range, and for shooters also in sight. Without a target it runs to
// ManualTargetPos.
class PursuitAiBehaviour : public AiBehaviour {
 public:
  // Set by update()
  bool WithinAttackDistance = false;
  bool LineOfSightToTargetCharacter = false;  // always false for melee characters

  using AiBehaviour::AiBehaviour;
  void update(float dt) override;
  bool canStrike() const;  // the target is in range, and the character has turned to it
  bool canShoot() const { return canStrike() && LineOfSightToTargetCharacter; }

 private:
  bool isStuck();  // has not moved on towards ManualTargetPos for so long that it should give up

  std::optional<Vector3> m_destination;
  Vector3 m_lastProgressPlace;  // where it was when it last moved on towards m_destination
  double m_lastProgressTime = 0;
};
}  // namespace AiView
