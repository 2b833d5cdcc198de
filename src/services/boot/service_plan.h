#pragma once
#include "core/root/context.h"
#include "services/refresh_controller.h"

namespace Service {
// The live services that the game creates. Add new ones in service_plan.cpp.
struct ServicePlan {
  App::SystemList systems;  // the services, created in this order at each start, once the player exists
  std::vector<Refresher> refreshers;  // if several are due, the first in this list sends its request first
};
ServicePlan liveServices();
}  // namespace Service
