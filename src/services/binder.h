#pragma once
#include "engine/scene/component.h"
#include "services/event_bus.h"

namespace Service {
// Where the live services find each other, and the screens below find them. What is not there reads as none.
struct Binder {
  static inline Service::EventBus EventBus;
  static inline Ref<class ServiceContext> ServiceContext;
  static inline Ref<class TaskManager> TaskManager;
  static inline Ref<class OnlineServiceRefreshController> OnlineServiceRefreshController;
  template <class T>
  static inline Ref<T> System;  // all others: System<CloudSaveSystem>
};
}  // namespace Service
