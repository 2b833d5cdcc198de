#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_object.h"

// Owns all scene objects, and runs the frames.
class Scene {
 public:
  explicit Scene(Clock&);
  ~Scene();

  SceneObject& root() { return *m_root; }
  void frame(double realSeconds);
  void clear();  // destroys all objects except root(), the last one first
  // Updates new components on or below the object at once, before they are drawn.
  void updateNewObjects(const SceneObject&);

  Clock& clock;
  Routines routines;

 private:
  friend class Component;
  friend class SceneObject;

  struct Member {
    uint64_t serial;       // callbacks run in the order of these numbers
    Component* component;  // null if the component has been disabled
  };
  struct Visited {
    // The components to call for one callback, such as update(). New ones first wait in `joining`.
    std::vector<Member> members, joining;
    bool holes = false;
  };

  void enter(Component&);
  void leave(Component&);
  void visit(Component::Visit, void (Component::*callback)());
  void runFirstFrames();
  void runFirstFrame(Component&);  // calls firstFrame() of an enabled component, but only once
  void deleteDestroyed();

  Visited m_visited[Component::VisitCount];
  std::vector<Ref<Component>> m_starting;
  std::vector<Ref<SceneObject>> m_toDestroy;
  std::vector<std::unique_ptr<SceneObject>> m_destroyedObjects;
  std::vector<std::unique_ptr<Component>> m_deadComponents;
  uint64_t m_made = 0;
  // How often objects of this scene have moved.
  uint64_t m_moves = 1;
  // Seconds of game time that the next physics steps must make up for.
  double m_owed = 0;
  bool m_inFrame = false;
  std::unique_ptr<SceneObject> m_root;
};
