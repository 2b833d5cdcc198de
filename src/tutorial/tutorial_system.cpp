#include "tutorial/tutorial_system.h"

#include "core/root/binder.h"
#include "engine/screens/touch_input.h"
#include "tutorial/tutorial_manager.h"
#include "ui/widgets/turbo_click.h"
#include "view/binder.h"

namespace PlayerView {
void TutorialSystem::InputCaptureState::setBlocking(bool blocking) {
  m_isBlocking = blocking;
  refreshInputRequirement();
}
void TutorialSystem::InputCaptureState::setCapture(Ref<SceneObject> rectangle, bool isButton) {
  RectTm = rectangle;
  clicksOnEachTap = isButton;
  IsSubmitRegistered = false;
  refreshInputRequirement();
}
void TutorialSystem::InputCaptureState::refreshInputRequirement() {
  const auto input = Binder::System<InputSystem>;
  m_off = input && (m_isBlocking || RectTm) ? input->disable(Layer) : Token();
}

TutorialSystem::InputCaptureState& TutorialSystem::getInputCaptureState(InputSystem::Layer layer) {
  return layer == InputSystem::Layer::ContextTutorial ? m_contextTutorialInputCapture : m_ftueInputCapture;
}

void TutorialSystem::lateUpdate() {
  const auto& touch = App::Binder::Touch;
  if (!touch) return;
  const bool isNeededElsewhere = touch->reacts || Tutorial::tutorials()->IsBlocking();
  auto& capture = m_contextTutorialInputCapture.RectTm ? m_contextTutorialInputCapture : m_ftueInputCapture;
  const Ref<SceneObject> target = isNeededElsewhere ? Ref<SceneObject>() : capture.RectTm;
  const Touch here{.at = touch->at(), .moved = {}, .start = touch->at(), .pressed = target, .dragged = {}};
  // If the app goes into the background, TouchInput ends the touch without wentUp().
  const bool isTouchOver = !touch->isDown() && !touch->wentUp();
  if (m_held && (m_held != target || isTouchOver)) releaseWithoutClick(here);
  if (!target) return;
  const bool inside = touch->isLastTouchIn(*target);
  if (touch->wentDown() && inside) {
    m_held = target;
    dispatchUpwardsToAll(*target, &ScreenPart::entered, here);
    if (target) dispatch(*target, &ScreenPart::pressed, here);
    // A lesson that waits for a click on a button wants one click, however long the player holds the button.
    const auto repeats = target && capture.clicksOnEachTap ? target->findHere<TurboClick>() : nullptr;
    if (repeats) repeats->stopRepeating();
  }
  if (!touch->wentUp() || !target) return;
  if (!inside) return releaseWithoutClick(here);
  m_held = {};
  dispatch(*target, &ScreenPart::released, here);
  if (target && (capture.clicksOnEachTap || !std::exchange(capture.IsSubmitRegistered, true)))
    dispatchSubmit(*target);
}

void TutorialSystem::releaseWithoutClick(const Touch& touch) {
  const auto held = std::exchange(m_held, {});
  if (held) dispatchUpwardsToAll(*held, &ScreenPart::left, touch);
  if (held) dispatch(*held, &ScreenPart::released, touch);
}

void TutorialSystem::disabled() {
  m_contextTutorialInputCapture.release();
  m_ftueInputCapture.release();
}
}  // namespace PlayerView
