#pragma once
#include <vector>

#include "core/root/context.h"
#include "core/root/load_step.h"

namespace App {
// What comes up at each boot, in this order. Where nothing stands yet, the step is recorded and left at once.
struct BootPlan {
  struct Layer {
    LoadStep step;
    Context& (*create)(SceneObject& root) = nullptr;
  };
  using Step = Routine<> (*)();

  std::vector<Layer> layers;
  SystemList systems;  // the root's own. They outlive hard resets, but are switched off meanwhile
  Step createPlayer = nullptr;
  Step startUpServices = nullptr;
  Step initialiseGameState = nullptr;
};

template <class C>
Context& layer(SceneObject& root) {
  return root.addChild(typeName<C>()).template add<C>();
}

// The game's own way up.
BootPlan gameBootPlan();
}  // namespace App
