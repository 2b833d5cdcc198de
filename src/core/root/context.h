#pragma once
#include <memory>
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/scene/component.h"
#include "engine/system/type_name.h"

namespace App {
// A layer of the game: it makes its systems at each boot and publishes them in its locator. The root brings
// the contexts up one after the other; a hard reset takes their systems away and lets them make new ones.
class Context : public Component {
 public:
  // Makes the layer's systems. The boot goes on when it ends, and what it throws ends the boot.
  // `allocatePersistentObjectPools` is true until it has ended once: pools are kept over hard resets.
  virtual Routine<> MapBindings(bool allocatePersistentObjectPools) = 0;
  virtual void onInitialize() {}      // in the frame in which MapBindings has ended
  virtual void OnPostInitialize() {}  // once the player exists and all contexts are up
  // At a hard reset. The systems have been destroyed, the last made first; what else the locator holds goes
  // here.
  virtual void OnCleanup() {}

  Routine<> initialize();
  void cleanup();
  void forceResetObjectPools();  // everything that was taken comes back

  // A system of the layer, on an object of its own that bears the type's name.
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

// What a layer makes as it comes up, in this order. Each system is published in the layer's locator:
//   const SystemList systems{make<&Binder::TimeSystem>, make<&Binder::DeathSystem>};
// Systems of rooms below are added to a layer's list in src/app/, which may include them.
using SystemList = std::vector<void (*)(Context&)>;

template <auto* Slot>
void make(Context& context) {
  *Slot = context.createPersistentGameObject<typename std::remove_pointer_t<decltype(Slot)>::Target>();
}
}  // namespace App
