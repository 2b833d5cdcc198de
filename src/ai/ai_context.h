#pragma once
#include "core/root/context.h"

namespace AiView {
class AiBehaviourSystem;

// Holds the AI system, because createSystem() needs a place to store it. Nothing else uses this Ref.
struct Binder {
  static inline Ref<class AiBehaviourSystem> AiBehaviourSystem;
};

// Creates the AiBehaviourSystem, which decides what the characters do.
class AiViewContext : public App::Context {
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
};
}  // namespace AiView
