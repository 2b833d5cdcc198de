#pragma once
#include "core/root/context.h"
#include "services/refresh_controller.h"

namespace Service {
// Which live services the game creates. To add a service, add its line in service_plan.cpp.
struct ServicePlan {
  App::SystemList systems;  // creates the services in this order, at each start, once the player exists
  std::vector<Refresher> refreshers;  // what is regularly requested from the server; the first one that is
                                      // out of date goes first
};
ServicePlan liveServices();
}  // namespace Service
