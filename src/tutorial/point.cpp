// Steps of lessons that point at objects on the screen, or show or hide them.
#include "core/root/binder.h"
#include "data/enums/menu_type.h"
#include "engine/screens/controls.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "fight/characters/character_instance.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/hud/monster_buttons.h"
#include "ui/hud/monster_hud_button.h"
#include "ui/hud/side_menu.h"
#include "ui/hud/skill_hud_button.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/input_target.h"
#include "ui/widgets/turbo_click.h"
#include "view/binder.h"

namespace Tutorial {
using PlayerView::InputSystem, PlayerView::TutorialFingerCanvas, PlayerView::TutorialInputTarget,
    PlayerView::TutorialSystem;
using View = PlayerView::Binder;

namespace {
// Frames in which a lesson looks for its target: a new screen needs some frames to create its buttons.
constexpr int tries = 3;
constexpr double patience = 1;  // real seconds until a step gives up a target that can no longer be tapped
constexpr double lookAgainAfter = 0.5;

// While an object of this class lives, the player can tap only the target given to pointAt().
class OnlyThis {
 public:
  OnlyThis() { m_capture->setBlocking(true); }
  OnlyThis(const OnlyThis&) = delete;
  ~OnlyThis() {
    if (View::System<TutorialSystem>) m_capture->release();
    if (const auto finger = View::System<TutorialFingerCanvas>) finger->Enable(false);
  }

  void pointAt(SceneObject& target, bool isButton, ShapeType shape, FingerDirection direction) {
    const auto& hud = View::DungeonHud;
    if (const auto menu = hud ? hud->object().findWithin<PlayerView::HamburgerUI>(true) : nullptr)
      menu->closeUnlessContains(target);
    const auto menus = View::System<PlayerView::MenuSystem>;
    // Close a tooltip, also one that is just opening: it could cover the target.
    if (menus->InTransition() || menus->menuTypeInActiveStack(data::MenuType::TooltipMenu))
      menus->closeMenu(data::MenuType::TooltipMenu, true);
    m_capture->setCapture(target, isButton);
    View::System<TutorialFingerCanvas>->Enable(true, shape, direction);
    moveFingerTo(target);
  }
  static void moveFingerTo(SceneObject& target) { View::System<TutorialFingerCanvas>->Position(target); }
  TutorialSystem::InputCaptureState& captureState() { return *m_capture; }

 private:
  TutorialSystem::InputCaptureState* m_capture =
      &View::System<TutorialSystem>->getInputCaptureState(InputSystem::Layer::FtueTutorial);
};

bool isOnScreen(SceneObject& target) {
  const Vector2 middle = rectInViewport(target).centre();
  return middle.x > 0 && middle.x < 1 && middle.y > 0 && middle.y < 1;
}

// Whether a panel or popup covers the target. Speech bubbles and tooltips do not: a lesson can point past
// them.
bool isBehindMenu(SceneObject& target) {
  using enum data::MenuType;
  const auto menus = View::System<PlayerView::MenuSystem>;
  const auto panel = menus->currentSlidingPanel();
  const auto menu = target.findHereOrAbove<PlayerView::Menu>();
  if (!menu || !panel) return !menu && panel;
  const data::MenuType top = menus->topmostActiveMenuType();
  return menu == panel && top != panel->MenuType && top != SpeechBubble && top != TooltipMenu;
}

// Whether all buttons of this object react to taps. An object can have two: a plain button, and one that
// buys.
bool allButtonsReact(const SceneObject& target) {
  return std::ranges::all_of(target.components(), [](auto& part) {
    const auto* control = dynamic_cast<const Selectable*>(part.get());
    return !control || control->canReact();
  });
}

// Whether a tap on the target has an effect now. If not, a lesson that waited for the tap would never end.
bool canReactToTap(const Ref<SceneObject>& target) {
  if (!target || !target->isSwitchedOn() || !isOnScreen(*target) || isBehindMenu(*target)) return false;
  using enum PlayerView::SkillLook::State;
  if (const auto skill = target->findHere<PlayerView::MonsterSkillHUDButton>())
    return skill->CurrentState() == Ready || skill->CurrentState() == Multiuse;
  if (const auto monster = target->findHere<PlayerView::MonsterHudButton>()) return monster->Enabled;
  return allButtonsReact(*target);
}

Ref<SceneObject> findTarget(const std::string& id) {
  const auto target = PlayerView::GetTutorialTarget(id);
  return target ? Ref<SceneObject>(target->Target()) : Ref<SceneObject>();
}

Routine<Ref<SceneObject>> findTappableTarget(std::string id) {
  for (int i = 0; i < tries; ++i) {
    co_await nextFrame();
    if (const auto target = findTarget(id); canReactToTap(target)) co_return target;
  }
  co_return {};
}

// If the target does not react only because the monster uses a skill, waits until the skill has ended.
Routine<> waitForSkillBefore(std::string id, Lesson lesson) {
  if (lesson->holds.pausedTime) co_return;  // the skill would never end
  const auto target = findTarget(id);
  const auto monster = GameLogic::activeMonster();
  if (!target || !monster || !monster->IsExecutingSkill || canReactToTap(target)) co_return;
  // A skill that the player has just used cools down. Do not wait for it.
  const auto skill = target->findHere<PlayerView::MonsterSkillHUDButton>();
  const bool reactsAfterSkill = skill ? skill->CurrentState() == PlayerView::SkillLook::State::Disabled
                                      : bool(target->findHere<PlayerView::MonsterHudButton>());
  if (reactsAfterSkill) co_await atNormalSpeed(perform(WaitForCanUseSkillAction{}, lesson), lesson);
}
}  // namespace

Routine<> perform(ForceInputTargetAction step, Lesson lesson) {
  std::optional<OnlyThis> only(std::in_place);
  lesson->holds.untilShown.release();
  // If the player tapped a skill just before the lesson slowed down the game, the skill has begun since then.
  co_await waitForSkillBefore(step.what, lesson);
  Ref<SceneObject> target = co_await findTappableTarget(step.what);
  while (!target && step.waitTillActive) {
    co_await unscaledSeconds(lookAgainAfter);
    target = co_await findTappableTarget(step.what);
  }
  // The target cannot be tapped: leave out this step.
  if (!target) co_return;
  const auto tab = target->findHere<PlayerView::GenericTabButton>();
  // Leave out this step if its target is a tab that is already open.
  if (tab && tab->m_activeToggle->active()) co_return;
  if (step.resetInputAfterSetToActive) lesson->holds.userInput.release();

  const auto button = target->findHere<Button>();
  only->pointAt(*target, bool(button), step.shape, step.finger);
  const auto isPressed = std::make_shared<bool>(false);
  Subscription heard;
  if (button) heard = button->onClick.connect([isPressed] { *isPressed = true; });
  double missed = 0;
  while (!*isPressed && (button || !only->captureState().IsSubmitRegistered) && missed < patience) {
    if (target) OnlyThis::moveFingerTo(*target);
    co_await nextFrame();
    missed = canReactToTap(target) ? 0 : missed + View::System<TutorialSystem>->clock().unscaledDelta;
  }
  // Block taps until the next target is shown: a second tap would close what the first tap has opened.
  if (lesson->pointsInNextStep()) lesson->holds.untilShown = tutorials()->ForceBlockInput();
  only.reset();
  co_await nextFrame();
  co_await View::System<PlayerView::MenuSystem>->untilNoTransition();
}

// Lets the player tap or hold only the button of a squad stat, until the stat has reached the level. Gives up
// if the button no longer reacts, for example because all coins are spent.
Routine<> perform(ForceUpgradeStatAction step, Lesson lesson) {
  std::optional<OnlyThis> only(std::in_place);
  lesson->holds.untilShown.release();
  const Ref<SceneObject> target = co_await findTappableTarget(step.what);
  if (!target) co_return;
  only->pointAt(*target, false, step.shape, step.finger);
  const auto repeats = target->findHere<PlayerView::TurboClick>();
  const auto finger = View::System<TutorialFingerCanvas>;
  const auto stat = data::squadStats.at(size_t(step.stat)).stat;
  double missed = 0;
  while (GameLogic::player().squad.Stats.GetStatLevel(stat) < step.level && missed < patience) {
    // Each tap buys a level, but the end of a long press buys nothing more.
    only->captureState().IsSubmitRegistered = repeats && repeats->ClickCounter > 0;
    const bool isHeld = App::Binder::Touch->isDown();
    if (isHeld == finger->object().active()) finger->Enable(!isHeld, step.shape, step.finger);
    if (target && !isHeld) OnlyThis::moveFingerTo(*target);
    co_await nextFrame();
    missed = canReactToTap(target) ? 0 : missed + View::System<TutorialSystem>->clock().unscaledDelta;
  }
  only.reset();  // also lets go of a button that the player still holds
  co_await nextFrame();
}

// ---- Showing and hiding targets

Routine<> perform(ShowTutorialTargetAction step, Lesson) {
  Ref<TutorialInputTarget> target;
  for (int i = 0; i < tries; ++i) {
    co_await nextFrame();
    target = PlayerView::GetTutorialTarget(step.what);
  }
  if (target) target->Show(step.showTarget);
}
}  // namespace Tutorial
