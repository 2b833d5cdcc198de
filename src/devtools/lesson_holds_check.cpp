#include "devtools/lesson_holds_check.h"

#include <stdexcept>
#include <string>

#include "core/root/binder.h"
#include "data/enums/menu_type.h"
#include "engine/fields/numbers.h"
#include "engine/scene/scene_object.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "tutorial/finger.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using GameLogic::PauseType;
using PlayerView::InputSystem, PlayerView::MenuSystem, PlayerView::TutorialFingerCanvas,
    PlayerView::TutorialSystem;
using View = PlayerView::Binder;

namespace {
bool isNoLessonSlowingTime() {
  const auto& time = *GameLogic::Binder::TimeSystem;
  return !time.tutorialSlowdownEnabled() && !time.isPausedBy(PauseType::Tutorial);
}
bool isNoInputCaptured() {
  const auto& capture = View::System<TutorialSystem>->getInputCaptureState(InputSystem::Layer::FtueTutorial);
  return !capture.RectTm && !capture.IsBlocking() && !Tutorial::tutorials()->IsBlocking();
}
bool noFingerPoints() { return !View::System<TutorialFingerCanvas>->object().isSwitchedOn(); }
bool noBubbleIsOpen() {
  return !View::System<MenuSystem>->menuTypeInActiveStack(data::MenuType::SpeechBubble);
}
bool isLessonRunning() { return Tutorial::tutorials()->IsTutorialActive(); }
}  // namespace

LessonHoldsCheck::LessonHoldsCheck() {
  // How many seconds the game's time or the input may stay stopped. A child may need minutes for a lesson.
  // But without a hint such as a finger, or without a lesson, the game would seem to hang.
  constexpr double inLesson = 600, withoutHint = 4, withoutLesson = 2;
  m_lent = {{"the lesson stops or slows the time", isNoLessonSlowingTime, inLesson},
            {"the lesson blocks input", isNoInputCaptured, inLesson},
            {"the lesson shows its finger", noFingerPoints, inLesson},
            {"the lesson shows a speech bubble", noBubbleIsOpen, inLesson},
            {"the time is stopped or slowed without a finger or speech bubble",
             [] { return isNoLessonSlowingTime() || !noFingerPoints() || !noBubbleIsOpen(); }, withoutHint},
            {"input is blocked without a finger", [] { return isNoInputCaptured() || !noFingerPoints(); },
             withoutHint},
            {"the time is stopped or slowed without a lesson",
             [] { return isLessonRunning() || isNoLessonSlowingTime(); }, withoutLesson},
            {"input is blocked without a lesson", [] { return isLessonRunning() || isNoInputCaptured(); },
             withoutLesson},
            {"the finger is shown without a lesson", [] { return isLessonRunning() || noFingerPoints(); },
             withoutLesson}};
}

void LessonHoldsCheck::check() {
  const double now = View::System<TutorialSystem>->clock().unscaledTime;
  for (auto& thing : m_lent) {
    if (thing.isMissingTooLong(now)) {
      throw std::runtime_error(std::string(thing.what) + " for more than " + numberText(thing.patience) +
                               " seconds");
    }
  }
}
}  // namespace DebugView
