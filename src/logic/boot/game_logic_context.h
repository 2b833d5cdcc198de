#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// Connects to the servers, loads the tables, and creates all systems of logic/.
class GameLogicContext : public App::Context {
 public:
  explicit GameLogicContext(LogicPlan plan = gameLogicPlan()) : m_plan(std::move(plan)) {}

 private:
  void enabled() override;
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
  void OnCleanup() override;

  Routine<> connect();
  Routine<> retryUntilSuccess(std::function<online::AsyncOperation<>()> ask);
  Routine<> fetchConfiguration();
  Routine<> waitForeverIfOutdated();
  void applyDownloads();

  void onPaused(bool);
  void onQuitting();
  Routine<> savePlayer();

  const LogicPlan m_plan;
  bool m_isSaved = false;  // whether the profile was saved when the app went into the background
};
}  // namespace GameLogic
