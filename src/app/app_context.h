#pragma once
#include "app/boot_plan.h"
#include "core/root/binder.h"

namespace GameLogic {
class ActiveDungeon;
}

namespace App {
// Starts the game's layers, such as GameLogicContext, and can restart them inside the program (a hard reset).
class AppContext : public Context {
 public:
  explicit AppContext(BootPlan plan = gameBootPlan())
      : m_plan(std::move(plan)), m_otherContextRoots(m_plan.layers.size()) {}
  FIELDS()

  // Destroys the systems of all layers and starts the game again. Stops a start that is still running.
  void HardReset(GameLoadType);

 private:
  void created() override;
  void enabled() override;
  Routine<> MapBindings(bool) override;

  Routine<> quitOnFailure(Routine<> boot);
  Routine<> bootAtProgramStart();
  Routine<> InitializeContexts();
  Routine<> raiseFrameRateBriefly();
  Routine<> startLayer(size_t layer);
  Routine<> runBootStep(LoadStep, BootPlan::Step);
  Routine<> resetAndBoot(GameLoadType);
  void destroySystemsOfLayers();
  void CreateSplashScreen(GameLoadType);

  void postInitialise();
  void detectVideoAdFromPause(bool isProgramPaused);
  void OnGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void OnNavigateBack();
  void OnQuitRequested();
  Routine<> askAndQuit();

  const BootPlan m_plan;
  // The Context of each layer in `m_plan`, in the same order; null until the layer has been created.
  std::vector<Ref<Context>> m_otherContextRoots;
  RoutineHandle m_boot;  // runs while the game starts or restarts
  // Whether the first start of the game has created all systems. Stays true during a hard reset.
  bool m_hasStartedOnce = false;
  // Whether a hard reset of the game has begun, but has not destroyed the old systems yet.
  bool m_isTearingDown = false;
  RoutineHandle m_quitQuestion;
  Token m_questionByBackKey, m_quitByBackKey;
  Token m_screenStaysOn;  // keeps the screen on until the first district begins
  RoutineHandle m_raisedFrameRate;
  Subscription m_crashKey;
  COMPONENT(AppContext)
};
}  // namespace App
