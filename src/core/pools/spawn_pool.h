#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/runs_on.h"
#include "engine/scene/scene_singleton.h"

// Copies of any object that is at hand, kept for the next who wants the same: price tags, badges and other
// parts of widgets that come and go. Test Exists() before giving back while a scene is torn down.
class SpawnPool : public SceneSingleton<SpawnPool> {
 public:
  SceneObject& Spawn(const SceneObject& original, SceneObject& parent, bool setActive = true);
  SceneObject& Spawn(const std::string& resource, SceneObject& parent,
                     bool setActive = true);  // of a template
  template <class T>
  T& SpawnByComponent(const T& original, SceneObject& parent, bool setActive = true) {
    return *Spawn(original.object(), parent, setActive).template find<T>();
  }

  // What is no copy from here is destroyed.
  void Despawn(SceneObject& copy);
  void Despawn(SceneObject& copy, double delay, RunsOn = RunsOn::Usual);  // the first request counts

 private:
  struct Copy {
    Ref<const SceneObject> original;
    Ref<SceneObject> object;
    bool parked = false;
    RoutineHandle leaving = {};
  };
  void removeDestroyed();
  Routine<> leave(Ref<SceneObject> copy, Wait);
  std::vector<Copy>::iterator find(const SceneObject&);

  std::map<std::string, Ref<SceneObject>> m_templates;
  std::vector<Copy> m_copies;  // those that were parked last at the end
};
