#pragma once
#include <vector>

#include "core/root/context.h"
#include "core/root/load_step.h"

namespace App {
// The functions that create the parts of the game when it starts, in the order in which they are called. A
// function can be null: then its part is left out, and only the progress bar advances.
struct BootPlan {
  struct Layer {
    LoadStep step;
    Context& (*create)(SceneObject& root) = nullptr;
  };
  using Step = Routine<> (*)();

  std::vector<Layer> layers;
  // Systems that are created only once. A hard reset destroys the systems of all `layers` and creates new
  // ones, but only switches these off meanwhile.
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
