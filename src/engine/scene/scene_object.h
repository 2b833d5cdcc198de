#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/layers.h"
#include "engine/scene/vector.h"

struct RectTransform;

// An object in the scene: a name, a position, components and children. Its parent owns it.
class SceneObject : public Referable {
 public:
  std::string name;
  std::string tag{Tags::UNTAGGED};
  Layer layer = Layer::Default;

  SceneObject(Scene&, SceneObject* parent, std::string name, bool active);
  ~SceneObject();
  Scene& scene() const { return m_scene; }

  // ---- Components
  template <class T, class... A>
  T& add(A&&... a);
  template <class T>
  Ref<T> findHere() const;  // returns the first T among this object's components; empty if there is none
  // Returns the T on this object, or on the nearest ancestor that has one; empty if there is none.
  template <class T>
  Ref<T> findHereOrAbove() const;
  // Returns the first T on this object or below, depth first; empty if there is none. Normally skips inactive
  // objects.
  template <class T>
  Ref<T> findWithin(bool inactiveToo = false) const;
  template <class T>
  std::vector<Ref<T>> findAllWithin(bool inactiveToo = false) const;
  const std::vector<std::unique_ptr<Component>>& components() const { return m_components; }

  // ---- Parent and children
  SceneObject* parent() const { return m_parent; }
  const std::vector<std::unique_ptr<SceneObject>>& children() const { return m_children; }
  SceneObject& addChild(std::string name, bool active = true);
  // Returns the direct child with this name; null if there is none.
  SceneObject* child(std::string_view name) const;
  // Returns the descendant with this name that is the fewest levels below this object; null if there is none.
  SceneObject* findDescendant(std::string_view name) const;
  bool isWithin(const SceneObject* whole) const;  // whether this object is `whole`, or below it
  // Which placement stays the same when the parent changes.
  enum class Keep { World, Local };
  void setParent(SceneObject&, Keep = Keep::World);
  size_t siblingIndex() const;  // index among the parent's children; screens draw in this order
  // Moves the object among its parent's children; an index past the end means last.
  void setSiblingIndex(size_t);

  // ---- Switching the object on and off, and destroying it
  void setActive(bool);
  // Returns the value that setActive() has set last, even if a parent is inactive.
  bool isSwitchedOn() const { return m_active; }
  // Whether the object and all its ancestors are switched on, and it is not being destroyed.
  bool active() const { return m_active && !m_gone && (!m_parent || m_parent->active()); }
  void destroy();                     // destroys the object at the end of the frame
  void destroyAfter(double seconds);  // destroys the object after this many seconds of game time
  // Destroys the object and everything below it at once. Their memory is freed only at the end of the frame.
  void destroyNow();

  // ---- Position, rotation and scale in the parent (local) or scene (world); number of all scene objects
  const Placement& local() const { return m_local; }
  const Placement& world() const;
  Vector3 position() const { return world().position; }
  Quaternion rotation() const { return world().rotation; }
  Vector3 forward() const { return rotation() * Vector3{0, 0, 1}; }
  void setLocal(const Placement&);
  void setWorld(const Placement&);
  void setLocalPosition(Vector3);
  void setLocalRotation(Quaternion);
  void setLocalScale(Vector3);
  void setPosition(Vector3);
  void setRotation(Quaternion);
  unsigned placeVersion() const;  // a number that changes whenever world() changes

  // Position and size on a screen; null for objects in the 3D world.
  std::unique_ptr<RectTransform> rect;

  static int countAll();  // number of scene objects that exist in this process

 private:
  friend class Scene;
  friend class Component;
  void adopt(std::unique_ptr<Component>, unsigned visits, UpdateOrder updateOrder);
  void remove(Component&);
  void callEnabledOrDisabled();
  void callDestroyedAndEmptyRefs();
  // Waits `delay` seconds of game time, then calls destroy(). Ends early if the object is destroyed before.
  Routine<> destroyLater(double delay);
  // Calls f for this object and its descendants until f returns true. Returns whether f did.
  template <class F>
  bool visitThisAndBelow(bool inactiveToo, F&& f) const;

  Scene& m_scene;
  SceneObject* m_parent;
  bool m_active, m_gone = false;
  std::vector<std::unique_ptr<Component>> m_components;
  unsigned m_removed = 0;  // number of components removed so far
  std::vector<std::unique_ptr<SceneObject>> m_children;

  Placement m_local;
  mutable Placement m_world;
  mutable unsigned m_version = 0, m_parentVersion = 0;
  mutable bool m_moved = true;
  // The value of Scene::m_moves at the last call of world(). While both are equal, m_world is valid.
  mutable uint64_t m_askedAt = 0;
};

template <class T, class... A>
T& SceneObject::add(A&&... a) {
  auto made = std::make_unique<T>(std::forward<A>(a)...);
  T& component = *made;
  adopt(std::move(made), Component::updatePhasesOf<T>(), T::updateOrder);
  return component;
}

template <class T>
T& addTo(SceneObject& object) {
  return object.add<T>();
}

template <class T>
Ref<T> SceneObject::findHere() const {
  for (auto& component : m_components) {
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::findHereOrAbove() const {
  for (auto* object = this; object; object = object->m_parent) {
    if (auto found = object->findHere<T>()) return found;
  }
  return {};
}

template <class F>
bool SceneObject::visitThisAndBelow(bool inactiveToo, F&& f) const {
  if (!inactiveToo && !m_active) return false;
  if (f(*this)) return true;
  for (auto& child : m_children) {
    if (child->visitThisAndBelow(inactiveToo, f)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneObject::findWithin(bool inactiveToo) const {
  Ref<T> found;
  visitThisAndBelow(inactiveToo, [&](const SceneObject& o) { return bool(found = o.findHere<T>()); });
  return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::findAllWithin(bool inactiveToo) const {
  std::vector<Ref<T>> all;
  visitThisAndBelow(inactiveToo, [&](const SceneObject& o) {
    for (auto& component : o.m_components) {
      if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
    }
    return false;
  });
  return all;
}

// Sets `reference` to the object, or to its component of type T. Returns false if the object has no such
// component.
template <class T>
bool bindTo(Ref<T>& reference, SceneObject* object) {
  if constexpr (std::is_same_v<T, SceneObject>)
    reference = object;
  else
    reference = object ? object->findHere<T>() : nullptr;
  return !object || reference;
}
template <class T>
SceneObject* objectOf(const Ref<T>& reference) {
  T* target = reference.get();
  if constexpr (std::is_same_v<T, SceneObject>)
    return target;
  else
    return target ? &target->object() : nullptr;
}
