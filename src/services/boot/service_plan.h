#pragma once
#include "core/root/context.h"
#include "services/refresh_controller.h"

namespace Service {
// Which live services the game creates. To add a service, add its line in service_plan.cpp.
struct ServicePlan {
  App::SystemList systems;  // the services, created in this order at each start, once the player exists
  // What is regularly requested from the server. If several requests are due, the first in this list is sent
  // first.
  std::vector<IRefreshService> refreshers;
};
ServicePlan liveServices();
}  // namespace Service
