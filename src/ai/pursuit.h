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
};
}  // namespace AiView
