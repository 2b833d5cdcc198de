#pragma once
#include <vector>

#include "core/root/context.h"
#include "core/root/load_step.h"

namespace App {
// What is created at each start of the game, in this order. For an empty entry only the load step is
// recorded.
struct BootPlan {
  struct Layer {
    LoadStep step;
    Context& (*create)(SceneObject& root) = nullptr;
  };
  using Step = Routine<> (*)();

  std::vector<Layer> layers;
  // Systems of the root itself. They are kept at a hard reset, but switched off meanwhile.
  SystemList systems;
  Step createPlayer = nullptr;
  Step startUpServices = nullptr;
  Step initialiseGameState = nullptr;
};

template <class C>
Context& layer(SceneObject& root) {
  return root.addChild(typeName<C>()).template add<C>();
}

// Returns the plan of the real game; tests use others.
BootPlan gameBootPlan();
}  // namespace App
