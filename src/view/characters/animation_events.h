#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Stands on monsters: the lines of their animation graph call it.
class MonsterAnimationEventReceiver : public Component {
 public:
  void MonsterDeathFinished();
  void MonsterEnterStarted();
  void MonsterEnterLanded();
  void MonsterEnterEnded();
  void MonsterExitStarted();
  void MonsterExitEnded();
  void MonsterFootStep();
  void MonsterDamageShake();

  FIELDS()
  CALLS(MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded, MonsterEnterEnded, MonsterExitStarted,
        MonsterExitEnded, MonsterFootStep, MonsterDamageShake)
  COMPONENT(MonsterAnimationEventReceiver)
};
}  // namespace PlayerView
