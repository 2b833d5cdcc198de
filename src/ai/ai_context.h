#pragma once
#include "core/root/context.h"

namespace AiView {
class AiBehaviourSystem;

// Where other code finds the AI system. The Ref is empty while the game starts or restarts.
struct Binder {
  static inline Ref<class AiBehaviourSystem> AiBehaviourSystem;
};

// Creates the system that decides what the characters do.
class AiViewContext : public App::Context {
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
};
}  // namespace AiView
