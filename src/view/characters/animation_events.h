#pragma once
#include "engine/scene/component.h"

namespace PlayerView {
// Animation graphs call these functions, as in `call=MonsterFootStep`. Each raises
// EventBus::AnimationEvent, except for ReframeCamera().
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
  // Turns the camera of a boss fight to the fighters. No animation calls it: when heavy blows did, the camera
  // often came to stand behind houses.
  void ReframeCamera();

  FIELDS()
  CALLS(MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded, MonsterEnterEnded, MonsterExitStarted,
        MonsterExitEnded, MonsterFootStep, MonsterDamageShake, ReframeCamera)
  COMPONENT(MonsterAnimationEventReceiver)
};

// Raises EventBus::AnimationEvent at certain moments of a pet's animation. No template has this component
// yet.
class PetAnimationEventReceiver : public Component {
 public:
  void PetDeathFinished();
  void PetEnterStarted();
  void PetEnterLanded();
  void PetEnterEnded();
  void PetExitStarted();
  void PetExitEnded();
  void MonsterDeathFinished() { PetDeathFinished(); }
  void MonsterEnterStarted() { PetEnterStarted(); }
  void MonsterEnterLanded() { PetEnterLanded(); }
  void MonsterEnterEnded() { PetEnterEnded(); }
  void MonsterExitStarted() { PetExitStarted(); }
  void MonsterExitEnded() { PetExitEnded(); }
  void MonsterFootStep() {}

  FIELDS()
  CALLS(PetDeathFinished, PetEnterStarted, PetEnterLanded, PetEnterEnded, PetExitStarted, PetExitEnded,
        MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded, MonsterEnterEnded, MonsterExitStarted,
        MonsterExitEnded, MonsterFootStep)
  COMPONENT(PetAnimationEventReceiver)
};
}  // namespace PlayerView
