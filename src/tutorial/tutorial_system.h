#pragma once
#include "engine/screens/part.h"
#include "ui/menus/input_system.h"

namespace PlayerView {
// While a lesson wants one thing tapped, all other input is off. What happens inside that one rectangle is
// handed to it here, past the switch. Whoever keeps missing it, a small child, then hits it anywhere.
class TutorialSystem : public Component {
 public:
  // What one layer asks for. The first-time lessons and those beside them have one each.
  class InputCaptureState {
   public:
    explicit InputCaptureState(InputSystem::Layer layer) : Layer(layer) {}
    bool IsSubmitRegistered = false;  // a release inside has counted; the next ones don't
    const InputSystem::Layer Layer;
    Ref<SceneObject> RectTm;       // what can be touched
    bool hasTargetButton = false;  // then each release clicks it
    int missed = 0;                // taps beside it

    void setBlocking(bool);
    void setCapture(Ref<SceneObject>, bool isButton);
    void release() { setCapture({}, false), setBlocking(false); }
    bool IsBlocking() const { return m_isBlocking; }

   private:
    void refreshInputRequirement();
    bool m_isBlocking = false;
    Token m_off;
  };
  InputCaptureState& getInputCaptureState(InputSystem::Layer);

 private:
  void lateUpdate() override;
  void disabled() override;
  void letGo(const Touch&);  // without a click
  Ref<SceneObject> m_held;   // by the finger
  InputCaptureState m_contextTutorialInputCapture{InputSystem::Layer::ContextTutorial};
  InputCaptureState m_ftueInputCapture{InputSystem::Layer::FtueTutorial};
};
}  // namespace PlayerView
