#pragma once
#include "fight/boot/logic_plan.h"
#include "online/server_error_popup.h"

namespace GameLogic {
// Starts the game's rules: connects to the servers, loads the tables and creates the systems of player/ and
// fight/.
class GameLogicContext : public App::Context {
 public:
  explicit GameLogicContext(LogicPlan plan = gameLogicPlan()) : m_plan(std::move(plan)) {}

 private:
  void enabled() override;
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
  void OnCleanup() override;

  Routine<> logInAndDownload();
  Routine<> logIntoBackendPlatform();
  Routine<> retryUntilSuccess(std::function<online::AsyncOperation<>()> ask,
                              double patience = std::numeric_limits<double>::infinity());
  Routine<> fetchConfiguration();
  Routine<> waitForeverIfOutdated();
  void applyDownloads();

  void onPaused(bool);
  void onQuitting();
  Routine<> savePlayer();

  const LogicPlan m_plan;
  // Whether the app is in the background and has started to save the profile. Quitting then does not save it
  // again.
  bool m_isSaved = false;
};
}  // namespace GameLogic
