#pragma once
#include "core/root/context.h"

namespace AiView {
class AiBehaviourSystem;

// Where the behaviours of the fight are found; none between two boots.
struct Binder {
  static inline Ref<class AiBehaviourSystem> AiBehaviourSystem;
};

// The layer of those who think for the characters.
class AiViewContext : public App::Context {
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;
};
}  // namespace AiView
