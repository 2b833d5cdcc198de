#include "services/boot/service_context.h"

#include "services/binder.h"
#include "services/task_manager.h"

namespace Service {
Routine<> ServiceContext::MapBindings(bool) {
  Binder::ServiceContext = this;
  App::createSystem<&Binder::TaskManager>(*this);
  App::createSystem<&Binder::OnlineServiceRefreshController>(*this);
  co_return;
}

Routine<> ServiceContext::startupRoutine() {
  for (auto make : m_plan.systems) make(*this);
  for (const IRefreshService& refresher : m_plan.refreshers) {
    m_refreshers.push_back(Binder::OnlineServiceRefreshController->AddServiceToList(refresher));
  }
  co_return;
}

void ServiceContext::OnCleanup() {
  m_refreshers.clear();
  Binder::EventBus.cachedNetworkState.reset();
}

Routine<> startUpServices() { return Binder::ServiceContext->startupRoutine(); }
}  // namespace Service
