#pragma once
#include "engine/scene/scene.h"
#include "engine/system/type_name.h"

// Base of a component that exists only once: class SpawnPool : public SceneSingleton<SpawnPool>. The first
// one that is created stays; a second one removes itself. If you override created(), call that of
// SceneSingleton first.
template <class T>
class SceneSingleton : public Component {
 public:
  static bool Exists() { return bool(s_instance); }

  // Returns the scene's only component of this type, also if it is disabled. If there is none, adds one to a
  // new object.
  //
  // The component is certain to be found once its created() has run. Before that, it is not found on an
  // inactive object. If several are found then, returns an empty Ref.
  static Ref<T> Instance(Scene& scene) {
    if (s_instance) return s_instance;
    const auto all = scene.root().findAllBelow<T>();
    if (all.size() > 1) return {};
    const std::string name = typeName<T>();
    s_instance = all.empty()
                     ? Ref<T>(scene.root().addChild(name.substr(name.rfind(':') + 1)).template add<T>())
                     : all[0];
    return s_instance;
  }

 protected:
  void created() override {
    if (s_instance && s_instance.get() != this) return destroyNow();
    s_instance = static_cast<T*>(this);
  }

 private:
  static inline Ref<T> s_instance;
};
