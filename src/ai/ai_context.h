#pragma once
#include "core/root/context.h"

namespace AiView {
class AiBehaviourSystem;

// Holds the AI system, so that other code finds it. The Ref is empty while the game starts or restarts.
struct Binder {
  static inline Ref<class AiBehaviourSystem> AiBehaviourSystem;
};

// Creates the AiBehaviourSystem, which decides what the characters do.
class AiViewContext : public App::Context {
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
};
}  // namespace AiView
