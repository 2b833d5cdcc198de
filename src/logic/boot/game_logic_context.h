#pragma once
#include "logic/boot/logic_plan.h"

namespace GameLogic {
// The layer of the game's rules. It reaches the servers, takes over what they changed in the tables, and
// makes all systems. Commands run on it. It saves the player when the game is put away.
class GameLogicContext : public App::Context {
 public:
  explicit GameLogicContext(LogicPlan plan = gameLogic()) : m_plan(std::move(plan)) {}

 private:
  void enabled() override;
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
  void OnCleanup() override;

  Routine<> connect();
  Routine<> retryUntilSuccess(std::function<online::AsyncOperation<>()> ask);
  Routine<> fetchConfiguration();
  Routine<> haltIfOutdated();
  void takeOverDownloads();

  void onPaused(bool);
  void onQuitting();
  Routine<> savePlayer();

  const LogicPlan m_plan;
  bool m_isSaved = false;  // since the game was put away
};
}  // namespace GameLogic
