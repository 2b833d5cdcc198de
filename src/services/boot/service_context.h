#pragma once
#include "services/boot/service_plan.h"

namespace Service {
// Creates the systems that depend on a server or the phone, such as letters, the shop and notifications.
class ServiceContext : public App::Context {
 public:
  explicit ServiceContext(ServicePlan plan = liveServices()) : m_plan(std::move(plan)) {}
  Routine<> startupRoutine();  // creates the services; call it once the player exists

 private:
  Routine<> MapBindings(bool) override;
  void OnCleanup() override;

  const ServicePlan m_plan;
  std::vector<Token> m_refreshers;
};

Routine<> startUpServices();  // creates the systems in service_plan.cpp; call it once the player exists
}  // namespace Service
