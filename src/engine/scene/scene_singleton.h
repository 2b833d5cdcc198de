#pragma once
#include "engine/scene/scene.h"
#include "engine/system/type_name.h"

// Base class of a component that exists only once. A second one removes itself.
template <class T>
class SceneSingleton : public Component {
 public:
  static bool Exists() { return bool(s_instance); }

  // Returns the only T, and adds one if necessary; an empty Ref while several T wait for created().
  static Ref<T> Instance(Scene& scene) {
    if (s_instance) return s_instance;
    const auto all = scene.root().findAllBelow<T>();
    if (all.size() > 1) return {};  // created() has not run yet, and will remove all but one T
    const std::string name = typeName<T>();
    s_instance = all.empty()
                     ? Ref<T>(scene.root().addChild(name.substr(name.rfind(':') + 1)).template add<T>())
                     : all[0];
    return s_instance;
  }

 protected:
  // An override must call this function first.
  void created() override {
    if (s_instance && s_instance.get() != this) return destroyNow();
    s_instance = static_cast<T*>(this);
  }

 private:
  static inline Ref<T> s_instance;
};
