#include "app/boot_plan.h"

#include "logic/boot/game_logic_context.h"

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
  return plan;
}
}  // namespace App
