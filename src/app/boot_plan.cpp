#include "app/boot_plan.h"

#include "logic/binder.h"
#include "logic/boot/game_logic_context.h"
#include "logic/boot/server_steps.h"

namespace App {
BootPlan gameBoot() {
  BootPlan plan;
  plan.layers = {
      {LoadStep::InitialiseGameLogicContext, layer<GameLogic::GameLogicContext>},
      {LoadStep::InitialiseDebugViewContext},
      {LoadStep::InitialiseServiceContext},
      {LoadStep::InitialisePlayerViewContext},
      {LoadStep::InitialiseAiViewContext},
  };
  if (GameLogic::Binder::OnlineServiceManager) {
    plan.createPlayer = GameLogic::createPlayer;
    plan.initialiseGameState = GameLogic::initialiseGameState;
  }
  return plan;
}
}  // namespace App
