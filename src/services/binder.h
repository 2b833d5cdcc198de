#pragma once
#include "engine/scene/component.h"
#include "services/event_bus.h"

namespace Service {
// Gives access to the live services, such as adverts and hunts. A service that does not exist is an empty
// `Ref`.
struct Binder {
  static inline Service::EventBus EventBus;
  static inline Ref<class ServiceContext> ServiceContext;
  static inline Ref<class TaskManager> TaskManager;
  static inline Ref<class OnlineServiceRefreshController> OnlineServiceRefreshController;
  template <class T>
  static inline Ref<T> System;  // the service of type T, such as System<CloudSaveSystem>
};
}  // namespace Service
