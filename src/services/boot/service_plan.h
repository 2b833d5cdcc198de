#pragma once
#include "core/root/context.h"
#include "services/refresh_controller.h"

namespace Service {
// What live services there are. Who builds one adds its line in service_plan.cpp.
struct ServicePlan {
  App::SystemList systems;            // made at each boot once the player exists, in this order
  std::vector<Refresher> refreshers;  // whose turn it is to ask the server, in this order
};
ServicePlan liveServices();
}  // namespace Service
