#pragma once
#include "engine/scene/scene.h"
#include "engine/system/type_name.h"

// A component of which there is one: class ObjectPool : public SceneSingleton<ObjectPool>. The first to be
// created counts, and a second removes itself. Whoever overrides created() calls this one first.
template <class T>
class SceneSingleton : public Component {
 public:
  static bool Exists() { return bool(s_instance); }

  // The one that there is, also if it has switched itself off; else a new one, on an object of its own. None
  // while several wait to be created.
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
