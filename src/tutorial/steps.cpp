// Functions that carry out steps of lessons, for example to give coins, pause time or close menus.
#include "data/enums/resource_type.h"
#include "engine/loop/trace.h"
#include "engine/system/log.h"
#include "fight/characters/character_instance.h"
#include "fight/commands/gameplay.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/resources.h"
#include "player/events/player_events.h"
#include "player/profile/feature_locker.h"
#include "services/analytics/tracking.h"
#include "services/binder.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"
#include "view/room/room_camera.h"
#include "view/room/room_view.h"

namespace Tutorial {
using PlayerView::InputSystem, PlayerView::MenuSystem;
using View = PlayerView::Binder;

void perform(const AddCurrencyAction& step, Lesson) {
  GameLogic::CmdGainResources(data::ResourceType::Coin, step.what);
}
void perform(const AnalyticsAction& step, Lesson) {
  trace("Analytics", {{"index", step.index}, {"name", step.what}});
  if (const auto tracking = Service::Binder::System<Service::Tracking>)
    tracking->SetNufFunnel(step.index, tutorials()->LastAnalyticsIndex(), tutorials()->Version());
}
void perform(const CompleteTutorialAction& step, Lesson) {
  tutorials()->INTERNAL_MarkAndSaveCompleted(step.what);
}
void perform(const DebugLogAction& step, Lesson) { logInfo(step.what); }
void perform(const SetGameStateAction& step, Lesson) { GameLogic::CmdChangeGameplayState(step.what); }

void perform(const UnlockFeatureAction& step, Lesson) {
  GameLogic::Binder::FeatureLocker->UnlockFeature(step.what);
}
void perform(const LockFeatureAction& step, Lesson) {
  GameLogic::Binder::FeatureLocker->LockFeature(step.what);
}

// ---- Steps whose effect lasts until a later step or the end of the lesson

namespace {
// No shake moves the camera while the token lives: in stopped time, a shake would not end.
Token pauseCameraShake() {
  const auto room = View::RoomView;
  return room ? room->RoomCamera->VirtualCameraController->PauseShake() : Token();
}
}  // namespace

void perform(const BlockInputAction& step, Lesson lesson) {
  lesson->holds.input =
      step.what ? View::System<InputSystem>->disable(InputSystem::Layer::FtueTutorial) : Token();
}
void perform(const SetUserInputAction& step, Lesson lesson) {
  lesson->holds.userInput = step.what ? Token() : tutorials()->ForceBlockInput();
}
void perform(const EnableDistrictBannerAction& step, Lesson lesson) {
  lesson->holds.districtBanner =
      step.what ? Token() : View::System<PlayerView::StageScreen>->noDistricts.hold();
}
void perform(const EnableWelcomeBackAction& step, Lesson lesson) {
  lesson->holds.welcomeBack =
      step.what ? Token() : View::System<PlayerView::AnnouncementSystem>->noWelcomeBack.hold();
}
void perform(const PauseTimeAction& step, Lesson lesson) {
  lesson->holds.pausedTime =
      step.what ? GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::Tutorial) : Token();
  lesson->holds.stillCamera = step.what ? pauseCameraShake() : Token();
}
void perform(const SetTabOverrideAction& step, Lesson lesson) {
  View::System<MenuSystem>->TutorialTabOverride = step.what;
  lesson->holds.tab = step.what != -1;
}
void perform(const ToggleSuppliesDarkenatorVisibilityAction& step, Lesson lesson) {
  View::System<MenuSystem>->StoreIsVeiled = step.what;
  lesson->holds.veil = step.what;
}

// `SlowTime yes` waits for the end of banners and of the monster's skill. It then slows down the game and
// stops camera shakes. `SlowTime no` ends both.
Routine<> perform(SlowTimeAction step, Lesson lesson) {
  if (!step.what) {
    lesson->holds.slowTime.release();
    lesson->holds.stillCamera.release();
    co_return;
  }
  co_await until([] { return !PlayerView::isCurtainOrBannerShown(); });
  co_await perform(WaitForCanUseSkillAction{}, lesson);
  lesson->holds.stillCamera = pauseCameraShake();
  lesson->holds.slowTime = GameLogic::Binder::TimeSystem->tutorialSlowdown();
}

// ---- Steps that take time

Routine<> atNormalSpeed(Routine<> wait, Lesson lesson) {
  const bool wasSlow = bool(lesson->holds.slowTime);
  lesson->holds.slowTime.release();
  co_await std::move(wait);
  if (wasSlow) lesson->holds.slowTime = GameLogic::Binder::TimeSystem->tutorialSlowdown();
}

namespace {
Routine<> closeAllMenus() {
  const auto menus = View::System<MenuSystem>;
  co_await until([menus] { return !menus->InTransition() && !PlayerView::isCurtainOrBannerShown(); });
  co_await menus->instantCloseAllMenus();
  co_await menus->untilNoTransition();
}
}  // namespace

Routine<> perform(CloseAllMenusAction, Lesson lesson) { return atNormalSpeed(closeAllMenus(), lesson); }
Routine<> perform(ForceRefreshMonsterButtonsAction, Lesson) {
  co_await nextFrame();
  View::DungeonHud->RefreshMonsterHudButtons();
}
Routine<> perform(ShowTaskPanelAction, Lesson lesson) {
  co_await nextFrame();
  lesson->holds.tasks = View::DungeonHud->TaskPanel->ForceOn();
}
Routine<> perform(SimpleCoroutineAction step, Lesson) {
  if (step.what == CoroutineTypes::WaitForNextFrame) co_await nextFrame();
  if (step.what == CoroutineTypes::WaitForEndOfFrame) co_await frameEnd();
}
}  // namespace Tutorial
