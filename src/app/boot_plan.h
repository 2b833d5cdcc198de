#pragma once
#include <vector>

#include "core/root/context.h"
#include "core/root/load_step.h"

namespace App {
// The functions that start the game, in the order in which they are called.
struct BootPlan {
  struct Layer {
    LoadStep step;
    Context& (*create)(SceneObject& root) = nullptr;
  };
  using Step = Routine<> (*)();

  std::vector<Layer> layers;
  // Systems that are created only once. A hard reset does not destroy them, but switches them off for a
  // while.
  SystemList systems;
  Step createPlayer = nullptr;
  Step startUpServices = nullptr;
  Step initialiseGameState = nullptr;
};

template <class C>
Context& createLayer(SceneObject& root) {
  return root.addChild(typeName<C>()).template add<C>();
}

// Returns the plan of the real game; tests use others.
BootPlan gameBootPlan();
}  // namespace App
