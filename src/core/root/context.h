#pragma once
#include <memory>
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/scene/component.h"
#include "engine/system/type_name.h"

namespace App {
// Creates the systems of one layer of the game, such as its rules or screens.
class Context : public Component {
 public:
  // Creates the systems of this layer. The game's start waits for this routine, and fails if it throws.
  //
  // `allocatePersistentObjectPools` is false if the layer's pools still exist, after a hard reset.
  virtual Routine<> MapBindings(bool allocatePersistentObjectPools) = 0;
  // Called in the frame in which MapBindings() ends. Only tests override it.
  virtual void onInitialize() {}
  // Called when the game has loaded the player. Only tests override it.
  virtual void OnPostInitialize() {}
  // Override this to reset data when the game restarts. The systems of this Context are destroyed by then.
  virtual void OnCleanup() {}

  Routine<> initialize();
  void cleanup();
  void forceResetObjectPools();  // puts all objects back into the pools of this Context, also those in use

  // Adds a component of type T on a new child object, which is named after the type.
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

// Functions that create the systems of a Context. They are called in this order.
//
// Example: {createSystem<&Binder::TimeSystem>, createSystem<&Binder::DeathSystem>}
using SystemList = std::vector<void (*)(Context&)>;

template <auto* Slot>
void createSystem(Context& context) {
  *Slot = context.createPersistentGameObject<typename std::remove_pointer_t<decltype(Slot)>::Target>();
}
}  // namespace App
