#include "devtools/lesson_holds_check.h"

#include <stdexcept>
#include <string>

#include "core/root/binder.h"
#include "data/enums/menu_type.h"
#include "engine/scene/scene_object.h"
#include "logic/binder.h"
#include "logic/time/time_system.h"
#include "tutorial/finger.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DevTools {
using GameLogic::PauseType;
using PlayerView::InputSystem, PlayerView::MenuSystem, PlayerView::TutorialFingerCanvas,
    PlayerView::TutorialSystem;
using View = PlayerView::Binder;

namespace {
bool timeRuns() {
  const auto& time = *GameLogic::Binder::TimeSystem;
  return !time.tutorialSlowdownEnabled() && !time.isPausedBy(PauseType::Tutorial);
}
bool nothingIsCaptured() {
  const auto& capture = View::System<TutorialSystem>->getInputCaptureState(InputSystem::Layer::FtueTutorial);
  return !capture.RectTm && !capture.IsBlocking() && !Tutorial::tutorials()->IsBlocking();
}
bool noFingerPoints() { return !View::System<TutorialFingerCanvas>->object().switchedOn(); }
bool noBubbleIsOpen() {
  return !View::System<MenuSystem>->menuTypeInActiveStack(data::MenuType::SpeechBubble);
}
bool isTaught() { return Tutorial::tutorials()->IsTutorialActive(); }
}  // namespace

LessonHoldsCheck::LessonHoldsCheck() {
  // A child may need long for the one button that answers him.
  constexpr double taught = 600, asked = 4, free = 2;
  m_lent = {{"time", timeRuns, taught},
            {"the player's touch", nothingIsCaptured, taught},
            {"a place without the finger", noFingerPoints, taught},
            {"the screen without a bubble", noBubbleIsOpen, taught},
            {"time, though nothing is asked of the player,",
             [] { return timeRuns() || !noFingerPoints() || !noBubbleIsOpen(); }, asked},
            {"the player's touch, though no finger points,",
             [] { return nothingIsCaptured() || !noFingerPoints(); }, asked},
            {"time without a lesson", [] { return isTaught() || timeRuns(); }, free},
            {"the player's touch without a lesson", [] { return isTaught() || nothingIsCaptured(); }, free},
            {"a place without the finger, though nothing is taught",
             [] { return isTaught() || noFingerPoints(); }, free}};
}

void LessonHoldsCheck::check() {
  const double now = View::System<TutorialSystem>->clock().unscaledTime;
  for (auto& thing : m_lent) {
    if (thing.isLost(now)) throw std::runtime_error(std::string(thing.what) + " does not come back");
  }
}
}  // namespace DevTools
