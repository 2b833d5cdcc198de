#pragma once
#include <memory>
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/scene/component.h"
#include "engine/system/type_name.h"

namespace App {
// A layer of the game, such as its rules or its screens. It creates its systems when the game starts, and
// puts them into the Binder of its module. The root starts the layers one after the other. A hard reset
// destroys the systems and lets each layer create new ones.
class Context : public Component {
 public:
  // Creates the systems of this part of the game. The game's start waits for this routine, and fails if it
  // throws. `allocatePersistentObjectPools` is true until the routine has succeeded once. A later call, after
  // a hard reset, must create no pools: the old ones still exist.
  virtual Routine<> MapBindings(bool allocatePersistentObjectPools) = 0;
  // Called in the frame in which MapBindings() ends. Only layers in tests override it.
  virtual void onInitialize() {}
  // Called when all layers have started and the player is loaded. Only layers in tests override it.
  virtual void OnPostInitialize() {}
  // Clears the entries of the layer's Binder that are not systems, such as the state of the game. A hard
  // reset calls this after it has destroyed the layer's systems.
  virtual void OnCleanup() {}

  Routine<> initialize();
  void cleanup();
  void forceResetObjectPools();  // puts all objects back into the pools of this Context, also those in use

  // Adds a system of this layer, on a new object that is named after the type.
  template <class T>
  T& createPersistentGameObject() {
    return object().addChild(typeName<T>()).template add<T>();
  }
  template <class Pool, class... A>
  Pool& createPersistentPool(A&&... a) {
    auto pool = std::make_unique<Pool>(std::forward<A>(a)...);
    Pool& made = *pool;
    m_persistentObjectPools.push_back(std::move(pool));
    return made;
  }

 private:
  std::vector<std::unique_ptr<IGenericObjectPool>> m_persistentObjectPools;
  bool m_hasPools = false;
};

// Functions that create the systems of a layer (a part of the game, such as its rules or its screens), in
// this order. Each function puts its system into the layer's Binder:
//   const SystemList systems{make<&Binder::TimeSystem>, make<&Binder::DeathSystem>};
// The systems of a layer can come from several modules. A module may include only itself and those above it
// in docs/architecture.md. So src/app/, the last module, adds the systems that the layer cannot include.
using SystemList = std::vector<void (*)(Context&)>;

template <auto* Slot>
void createSystem(Context& context) {
  *Slot = context.createPersistentGameObject<typename std::remove_pointer_t<decltype(Slot)>::Target>();
}
}  // namespace App
