#pragma once
#include "core/root/context.h"
#include "services/refresh_controller.h"

namespace Service {
// Which live services the game creates. To add a service, add its line in service_plan.cpp.
struct ServicePlan {
  App::SystemList systems;            // created at each start in this order, once the player exists
  std::vector<Refresher> refreshers;  // ask the server one after the other, in this order
};
ServicePlan liveServices();
}  // namespace Service
