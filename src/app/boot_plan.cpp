#include "app/boot_plan.h"

namespace App {
BootPlan gameBoot() {
  BootPlan plan;
  plan.layers = {
      {LoadStep::InitialiseGameLogicContext}, {LoadStep::InitialiseDebugViewContext},
      {LoadStep::InitialiseServiceContext},   {LoadStep::InitialisePlayerViewContext},
      {LoadStep::InitialiseAiViewContext},
  };
  return plan;
}
}  // namespace App
