#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_object.h"

// Owns all scene objects, and runs the frames.
//
// The order in a frame: physics steps, firstFrame() of new components, update(), animate(), lateUpdate(),
// layOut(), present(). Routines continue after update(), unless they wait for a physics step or for the end
// of the frame. Destroyed objects are deleted last.
class Scene {
 public:
  explicit Scene(Clock&);
  ~Scene();

  SceneObject& root() { return *m_root; }
  void frame(double realSeconds);
  void clear();  // destroys all objects except root(), the last one first
  // Updates new components on or below the object, which would otherwise be drawn before their first update.
  void updateNewComponents(const SceneObject&);

  Clock& clock;
  Routines routines;

 private:
  friend class Component;
  friend class SceneObject;

  // An entry in one of the lists of `Visited`. The component with the lowest `serial` is called first.
  struct Member {
    uint64_t serial;
    Component* component;  // null if the component has been disabled
  };
  struct Visited {
    // The components that get one callback, such as update(). New ones are in `joining` until the callback's
    // next call.
    std::vector<Member> members, joining;
    bool holes = false;
  };

  void startUpdating(Component&);
  void stopUpdating(Component&);
  void visit(Component::Visit, void (Component::*callback)());
  void startNewComponents();
  void runFirstFrame(Component&);  // calls firstFrame() of an enabled component once, and starts to update it
  void deleteDestroyed();

  Visited m_visited[Component::VisitCount];
  std::vector<Ref<Component>> m_starting;
  std::vector<Ref<SceneObject>> m_toDestroy;
  std::vector<std::unique_ptr<SceneObject>> m_destroyedObjects;
  std::vector<std::unique_ptr<Component>> m_deadComponents;
  uint64_t m_made = 0;
  // Changes whenever an object of this scene moves. While this number stays the same, all results of
  // SceneObject::world() stay valid.
  uint64_t m_moves = 1;
  // Seconds of game time that were too short for a physics step; the next physics step includes them.
  double m_owed = 0;
  bool m_inFrame = false;
  std::unique_ptr<SceneObject> m_root;
};
