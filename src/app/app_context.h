#pragma once
#include "app/boot_plan.h"
#include "core/root/binder.h"

namespace GameLogic {
class ActiveDungeon;
}

namespace App {
// The root of the game: it brings the layers up behind the splash, answers pause, back key and quit, and can
// tear everything down and boot again.
class AppContext : public Context {
 public:
  explicit AppContext(BootPlan plan = gameBootPlan())
      : m_plan(std::move(plan)), m_otherContextRoots(m_plan.layers.size()) {}
  FIELDS()

  // A second one stops the first, and a boot that is still under way, and starts over.
  void HardReset(GameLoadType);

 private:
  void created() override;
  void enabled() override;
  Routine<> MapBindings(bool) override;

  Routine<> quitOnFailure(Routine<> boot);
  Routine<> firstBoot();
  Routine<> InitializeContexts();
  Routine<> bringUp(size_t layer);
  Routine<> run(LoadStep, BootPlan::Step);
  Routine<> resetAndBoot(GameLoadType);
  void tearDownLayers();
  void CreateSplashScreen(GameLoadType);

  void postInitialise();
  void onPaused(bool);
  void OnGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void OnNavigateBack(bool again);
  void OnQuitRequested();
  Routine<> askAndQuit();

  const BootPlan m_plan;
  std::vector<Ref<Context>> m_otherContextRoots;  // one for each layer; none where nothing stands yet
  RoutineHandle m_boot;                           // the first, or a hard reset
  bool m_isUp = false;                            // all layers and the root's own systems have been made
  bool m_isGoingDown = false;                     // the first half of a hard reset
  RoutineHandle m_quitQuestion;
  Token m_questionByBackKey, m_quitByBackKey;
  Token m_screenStaysOn;  // until the first run begins
  Subscription m_crashKey;
  COMPONENT(AppContext)
};
}  // namespace App
