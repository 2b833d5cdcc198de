#pragma once
#include "ai/behaviour.h"

namespace AiView {
// Runs to the target, or to where it was sent, until it can strike: a shooter must also see whom he shoots.
class PursuitAiBehaviour : public AiBehaviour {
 public:
  // As the last update found it
  bool WithinAttackDistance = false;
  bool LineOfSightToTargetCharacter = false;  // only shooters look

  using AiBehaviour::AiBehaviour;
  void update(float dt) override;
  // It looks at whom it can reach.
  bool canStrike() const;
  bool canShoot() const { return canStrike() && LineOfSightToTargetCharacter; }

 private:
  bool isHeldUp();  // on its way to where it was sent, for so long that it gives up

  std::optional<Vector3> m_errand;
  Vector3 m_passed;  // the last place that it got to on it
  double m_passedAt = 0;
};
}  // namespace AiView
