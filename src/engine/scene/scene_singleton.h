#pragma once
#include "engine/scene/scene.h"
#include "engine/system/type_name.h"

// Base class of a component T that exists only once: a second one removes itself.
template <class T>
class SceneSingleton : public Component {
 public:
  static bool Exists() { return bool(s_instance); }

  // Returns the scene's only T, or adds one. Does not find a T on an object that has never been active.
  static Ref<T> Instance(Scene& scene) {
    if (s_instance) return s_instance;
    const auto all = scene.root().findAllWithin<T>();
    if (all.size() > 1)
      // Return none while several T are being activated: created() will keep one of them and remove the
      // others.
      return {};
    const std::string name = typeName<T>();
    s_instance = all.empty()
                     ? Ref<T>(scene.root().addChild(name.substr(name.rfind(':') + 1)).template add<T>())
                     : all[0];
    return s_instance;
  }

 protected:
  // If T overrides this function, it must call SceneSingleton::created() first.
  void created() override {
    if (s_instance && s_instance.get() != this) return destroyNow();
    s_instance = static_cast<T*>(this);
  }

 private:
  static inline Ref<T> s_instance;
};
