#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_object.h"

// All objects, and the order of a frame: as many equal steps as it needs (callbacks, bodies, routines that
// wait for one) · first-frame callbacks · updates · routines that are due · animation · late updates · layout
// · picture and sound · routines that wait for the frame's end · deferred destruction.
class Scene {
 public:
  explicit Scene(Clock&);
  ~Scene();

  SceneObject& root() { return *m_root; }
  void frame(double realSeconds);
  void clear();  // destroys everything, last made first
  // What has come below it since this frame's updates has its first one now: else the next picture would show
  // it as it was left, or as it was made.
  void updateNewObjects(const SceneObject&);

  Clock& clock;
  Routines routines;

 private:
  friend class Component;
  friend class SceneObject;

  // The components that override one callback, in the order in which they were made. One that leaves during a
  // visit leaves a hole; one that joins waits for the next visit.
  struct Member {
    uint64_t serial;
    Component* component;
  };
  struct Visited {
    std::vector<Member> members, joining;
    bool holes = false;
  };

  void enter(Component&);
  void leave(Component&);
  void visit(Component::Visit, void (Component::*callback)());
  void runFirstFrames();
  void begin(Component&);  // its first frame
  void deleteDestroyed();

  Visited m_visited[Component::VisitCount];
  std::vector<Ref<Component>> m_starting;
  std::vector<Ref<SceneObject>> m_toDestroy;
  std::vector<std::unique_ptr<SceneObject>> m_destroyedObjects;
  std::vector<std::unique_ptr<Component>> m_deadComponents;
  uint64_t m_made = 0;
  uint64_t m_moves = 1;  // grows with every object that moves: while it does not, all places are known
  double m_owed = 0;     // scaled time that was too short for a step
  bool m_inFrame = false;
  std::unique_ptr<SceneObject> m_root;
};
