#include "app/app_context.h"

#include <ranges>

#include "core/root/splash.h"
#include "data/config/device_pace.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/assets.h"
#include "data/looks/sounds.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/loop/loop.h"
#include "engine/motion/timed_line.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "engine/system/log.h"
#include "engine/system/release_assert.h"
#include "fight/phases/application_pause.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "platform/device/crash_log.h"
#include "platform/device/performance.h"
#include "player/events/gameplay_events.h"
#include "ui/system/quit_confirmation_popup.h"

namespace App {
DEFINE_COMPONENT(AppContext)

void AppContext::created() {
  m_crashKey = Binder::EventBus.LoadStepReached.connect([](LoadStep step) {
    platform::ZQTLogger::CrashReport::SetKeyValue("LoadStep", std::string(nameOf(step)));
  });
  Binder::AppContext = this;
  SceneObject& root = scene().root();
  Binder::PersistentObjectRootTm = root.addChild("PersistentObjectRoot");
  Binder::DynamicObjectRootTm = root.addChild("DynamicObjectRoot");
  Binder::Touch = root.addChild("Touch").add<TouchInput>();
  m_screenStaysOn = screen().mustStayOn.hold();
  start(m_boot, quitOnFailure(bootAtProgramStart()));
}

void AppContext::enabled() {
  // While a dialog of the device is open, the back key must not reach the game below.
  m_questionByBackKey = Binder::BackKey.addListener(BackKeyRank::Alert, [] {
    platform::AlertView* question = platform::visibleAlert();
    if (!question) return BackKeyAnswer::NotMine;
    // The back key answers only the question whether to quit the game. Button 0 means "keep playing".
    if (question->isQuitQuestion) question->Press(0);
    return BackKeyAnswer::Hidden;
  });
  on(application().paused, &AppContext::detectVideoAdFromPause);
  on(Binder::Touch->backPressed, &AppContext::OnNavigateBack);
  on(Binder::EventBus.OnApplicationQuitRequested, &AppContext::OnQuitRequested);
  on(Binder::EventBus.HardReset, &AppContext::HardReset);
  on(GameLogic::gameplayEvents().GameplayStarted, &AppContext::OnGameplayStarted);
}

// Runs the start of the game. If it throws, logs the error and quits the program.
Routine<> AppContext::quitOnFailure(Routine<> boot) {
  try {
    co_await std::move(boot);
  } catch (...) {
    logFailure(std::current_exception());
    application().quit(1);
  }
}

Routine<> AppContext::bootAtProgramStart() {
  for (auto* always : {"Prefabs/UI/RequestDarkenator", "Prefabs/UI/ServerErrorPopup", "Prefabs/UI/Alert"}) {
    resources().instantiate(always, scene().root());
  }
  SetLoadStep(LoadStep::Boot);
  CreateSplashScreen(GameLoadType::InitGame);
  SetLoadStep(LoadStep::InitialiseContexts);
  co_await InitializeContexts();
}

Routine<> AppContext::InitializeContexts() {
  start(m_raisedFrameRate, raiseFrameRateBriefly());
  DeviceQuality::RefreshDeviceFramerate(scene().clock);
  co_await nextFrame();
  platform::performance().Init();
  for (size_t i = 0; i < m_plan.layers.size(); ++i) co_await startLayer(i);
  if (!m_hasStartedOnce) {
    SetLoadStep(LoadStep::InitialiseAppContext);
    co_await initialize();
    m_hasStartedOnce = true;
    co_await nextFrame();
  }
  for (size_t i = 0; i < object().children().size(); ++i) object().children()[i]->setActive(true);

  co_await runBootStep(LoadStep::CreatePlayer, m_plan.createPlayer);
  SetLoadStep(LoadStep::InitializePostPlayerLoaded);
  postInitialise();
  co_await runBootStep(LoadStep::StartUpServices, m_plan.startUpServices);
  co_await runBootStep(LoadStep::InitialiseGameState, m_plan.initialiseGameState);
  Binder::EventBus.OnBootFlowComplete();
}

// Makes frames short in the first 5 seconds of loading, because many steps of loading wait for the next
// frame.
Routine<> AppContext::raiseFrameRateBriefly() {
  const Token isLoading = raisedFrameRate().hold();
  // Make frames short for only 5 seconds: if loading takes longer, the game probably waits for the network,
  // and short frames would only use up the battery.
  co_await unscaledSeconds(5);
}

Routine<> AppContext::startLayer(size_t layer) {
  const auto& [step, create] = m_plan.layers[layer];
  Ref<Context>& context = m_otherContextRoots[layer];
  if (!m_hasStartedOnce) SetLoadStep(step);
  if (!create) co_return;
  if (!context) context = create(scene().root());
  context->object().setActive(true);
  co_await context->initialize();
  co_await nextFrame();
}

Routine<> AppContext::runBootStep(LoadStep step, BootPlan::Step function) {
  SetLoadStep(step);
  if (function) co_await function();
}

Routine<> AppContext::MapBindings(bool) {
  for (auto make : m_plan.systems) make(*this);
  co_return;
}

void AppContext::postInitialise() {
  for (auto& context : m_otherContextRoots) {
    if (context) context->OnPostInitialize();
  }
  m_quitByBackKey = Binder::BackKey.addListener(BackKeyRank::Quit, [this] {
    OnQuitRequested();
    return BackKeyAnswer::Done;
  });
}

void AppContext::HardReset(GameLoadType type) {
  Binder::VideoAd = VideoAdTransitionState::None;
  // Log an error only if an earlier reset has not yet destroyed the old systems.
  Assert::IsTrue_Release(!std::exchange(m_isTearingDown, true), "Hard-reset routine already running.");
  // Close the message about a failed request: its button would restart the game a second time.
  online::serverErrorPopup().Close();
  start(m_boot, quitOnFailure(resetAndBoot(type)));
}

Routine<> AppContext::resetAndBoot(GameLoadType type) {
  const Token running = Binder::HardResetRunning.hold();
  CreateSplashScreen(type);
  co_await until([] { return !Binder::Splash || Binder::Splash->coversScreen(); });
  Binder::EventBus.OnBeginHardReset();
  co_await nextFrame();
  destroySystemsOfLayers();
  m_isTearingDown = false;
  co_await InitializeContexts();
}

// Destroys the systems of all layers. The layers themselves, their pools and the systems of AppContext stay.
void AppContext::destroySystemsOfLayers() {
  const auto standing = [](auto& context) { return bool(context); };
  m_quitByBackKey.release();
  for (auto& context : m_otherContextRoots | std::views::filter(standing)) context->forceResetObjectPools();
  SceneObject& dynamic = *Binder::DynamicObjectRootTm;
  while (!dynamic.children().empty()) dynamic.children().back()->destroyNow();
  for (auto& context : m_otherContextRoots | std::views::reverse | std::views::filter(standing)) {
    context->cleanup();
  }
  for (auto& context : m_otherContextRoots | std::views::filter(standing)) context->object().setActive(false);
  for (size_t i = 0; i < object().children().size(); ++i) {
    SceneObject& child = *object().children()[i];
    if (!child.findHere<ISplash>()) child.setActive(false);
  }
  if (Binder::Splash) Binder::Splash->UpdateProgressBar(LoadStep::InitialiseContexts);
}

void AppContext::CreateSplashScreen(GameLoadType type) {
  const std::string resource = type == GameLoadType::InitGame
                                   ? "JDW/Prefabs/UI/Splash"
                                   : "Prefabs/UI/ScreenTransitions/EventModeTransitionEffect";
  if (Binder::Splash) Binder::Splash->object().destroyNow();
  SceneObject* made = resources().instantiate(resource, object());
  Binder::Splash = made ? made->findHere<ISplash>() : nullptr;
  if (!Binder::Splash) return logError("there is no template " + resource + " with a splash");
  Binder::Splash->begin(type);
}

// Updates `Binder::VideoAd` when a video ad begins or ends: while it plays, the program is paused.
void AppContext::detectVideoAdFromPause(bool isProgramPaused) {
  using enum VideoAdTransitionState;
  if (!GameLogic::SystemsShouldReactToApplicationPause()) return;
  if (isProgramPaused && Binder::VideoAd == Triggered) Binder::VideoAd = Resumed;
  if (!isProgramPaused && Binder::VideoAd == Resumed) Binder::VideoAd = None;
}

void AppContext::OnGameplayStarted(Ref<GameLogic::ActiveDungeon>) {
  m_screenStaysOn.release();
  m_raisedFrameRate.stop();
}

void AppContext::OnNavigateBack() {
  if (Binder::BackKey.press() != BackKeyAnswer::Done) return;
  cueEvents().sound({.name = data::recordingsOf(data::AudioSourceType::SfxUi_ButtonGeneric).clips.at(0)});
}

void AppContext::OnQuitRequested() {
  if (!m_quitQuestion.running()) start(m_quitQuestion, askAndQuit());
}

Routine<> AppContext::askAndQuit() {
  if (!co_await PlayerView::QuitConfirmationPopup()) co_return;
  co_await unscaledSeconds(0.1);
  application().quit();
}
}  // namespace App
