#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/runs_on.h"
#include "engine/scene/scene_singleton.h"

// Copies scene objects and reuses the copies. Test Exists() before Despawn(): the pool may be destroyed
// before its users.
class SpawnPool : public SceneSingleton<SpawnPool> {
 public:
  SceneObject& Spawn(const SceneObject& original, SceneObject& parent, bool setActive = true);
  // Returns an unused or new copy of the template `resource`. Give it back with Despawn().
  SceneObject& Spawn(const std::string& resource, SceneObject& parent, bool setActive = true);
  template <class T>
  T& SpawnByComponent(const T& original, SceneObject& parent, bool setActive = true) {
    return *Spawn(original.object(), parent, setActive).template findHere<T>();
  }

  // Takes a copy back. An object that this pool has not made is destroyed.
  void Despawn(SceneObject& copy);
  // Takes a copy back after `delay` seconds. Further calls with a delay for the same copy are ignored during
  // this time.
  void Despawn(SceneObject& copy, double delay, RunsOn = RunsOn::Usual);

 private:
  struct Copy {
    Ref<const SceneObject> original;
    Ref<SceneObject> object;
    bool parked = false;
    RoutineHandle leaving = {};
  };
  void removeDestroyed();
  Routine<> despawnAfter(Ref<SceneObject> copy, Wait);
  std::vector<Copy>::iterator find(const SceneObject&);

  std::map<std::string, Ref<SceneObject>> m_templates;
  std::vector<Copy> m_copies;  // used and unused copies; a returned copy moves to the end
};
