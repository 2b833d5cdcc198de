#pragma once
#include "engine/screens/part.h"
#include "ui/menus/input_system.h"

namespace PlayerView {
// Lets the player tap only the target of a lesson, while all other input is disabled.
class TutorialSystem : public Component {
 public:
  // What the player can tap while a lesson disables all other input.
  class InputCaptureState {
   public:
    explicit InputCaptureState(InputSystem::Layer layer) : Layer(layer) {}
    // Whether the player has tapped the target. Stays false if the target is a button.
    bool IsSubmitRegistered = false;
    const InputSystem::Layer Layer;
    // The object that the player has to tap now; null if there is none.
    Ref<SceneObject> RectTm;
    bool clicksOnEachTap = false;  // true: each tap on the target clicks it; false: only the first tap

    void setBlocking(bool);
    void setCapture(Ref<SceneObject>, bool isButton);
    void release() {
      setCapture({}, false);
      setBlocking(false);
    }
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
  void releaseWithoutClick(const Touch&);  // ends the press on m_held without a click
  Ref<SceneObject> m_held;  // the object that a lesson lets the player tap, while he presses it
  // No lesson uses this state yet: all of them use m_ftueInputCapture.
  InputCaptureState m_contextTutorialInputCapture{InputSystem::Layer::ContextTutorial};
  InputCaptureState m_ftueInputCapture{InputSystem::Layer::FtueTutorial};
};
}  // namespace PlayerView
