#pragma once
#include "services/boot/service_plan.h"

namespace Service {
// The layer of the live services: what a running game is told by its servers and by the phone. It stands
// between rules and screens. Services keep state and raise events, and screens show them.
class ServiceContext : public App::Context {
 public:
  explicit ServiceContext(ServicePlan plan = liveServices()) : m_plan(std::move(plan)) {}
  Routine<> startupRoutine();  // once the player exists

 private:
  Routine<> MapBindings(bool) override;
  void OnCleanup() override;

  const ServicePlan m_plan;
  std::vector<Token> m_refreshers;
};

Routine<> startUpServices();  // of the context that stands
}  // namespace Service
