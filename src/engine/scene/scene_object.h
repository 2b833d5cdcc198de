#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/layers.h"
#include "engine/scene/vector.h"

struct RectTransform;

// Something in the scene: a place, components and children. Owned by its parent.
class SceneObject : public Referable {
 public:
  std::string name;
  std::string tag{Tags::UNTAGGED};
  Layer layer = Layer::Default;

  SceneObject(Scene&, SceneObject* parent, std::string name, bool active);
  ~SceneObject();
  Scene& scene() const { return m_scene; }

  // ---- components
  template <class T, class... A>
  T& add(A&&... a);
  template <class T>
  Ref<T> find() const;  // the first T, or what derives from it
  template <class T>
  Ref<T> findAbove() const;  // here or on an ancestor
  template <class T>
  Ref<T> findBelow(bool inactiveToo = false) const;  // here or on a descendant, depth first
  template <class T>
  std::vector<Ref<T>> findAllBelow(bool inactiveToo = false) const;
  const std::vector<std::unique_ptr<Component>>& components() const { return m_components; }

  // ---- the tree
  SceneObject* parent() const { return m_parent; }
  const std::vector<std::unique_ptr<SceneObject>>& children() const { return m_children; }
  SceneObject& addChild(std::string name, bool active = true);
  SceneObject* child(std::string_view name) const;  // a direct one
  SceneObject* below(std::string_view name) const;  // at any depth, the nearest first
  bool isWithin(const SceneObject* whole) const;    // it is that one, or lies below it
  enum class Keep { World, Local };                 // what stays as it is when the parent changes
  void setParent(SceneObject&, Keep = Keep::World);
  size_t siblingIndex() const;   // also the drawing order of screens
  void setSiblingIndex(size_t);  // past the end: last

  // ---- activity
  void setActive(bool);
  bool switchedOn() const { return m_active; }                                              // its own switch
  bool active() const { return m_active && !m_gone && (!m_parent || m_parent->active()); }  // in the scene
  void destroy();                     // at the end of the frame
  void destroyAfter(double seconds);  // of game time
  void destroyNow();  // callbacks run and Refs read as none now; the memory goes at the end of the frame

  // ---- place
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
  unsigned placeVersion() const;  // changes whenever world() does

  // How it lies on a screen; none for what stands in the world.
  std::unique_ptr<RectTransform> rect;

  static int living();  // objects in this process, for finding leaks

 private:
  friend class Scene;
  friend class Component;
  void adopt(std::unique_ptr<Component>, unsigned visits, UpdateOrder updateOrder);
  void remove(Component&);
  void sync();
  void tearDown();
  Routine<> destroyLater(double delay);  // ends with the object
  template <class F>
  bool visitBelow(bool inactiveToo, F&& f) const;  // until f says yes

  Scene& m_scene;
  SceneObject* m_parent;
  bool m_active, m_gone = false;
  std::vector<std::unique_ptr<Component>> m_components;
  unsigned m_removed = 0;  // components, so far
  std::vector<std::unique_ptr<SceneObject>> m_children;

  Placement m_local;
  mutable Placement m_world;
  mutable unsigned m_version = 0, m_parentVersion = 0;
  mutable bool m_moved = true;
  mutable uint64_t m_askedAt = 0;  // the scene's moves when m_world was last found right
};

template <class T, class... A>
T& SceneObject::add(A&&... a) {
  auto made = std::make_unique<T>(std::forward<A>(a)...);
  T& component = *made;
  adopt(std::move(made), Component::visitsOf<T>(), T::updateOrder);
  return component;
}

template <class T>
T& addTo(SceneObject& object) {
  return object.add<T>();
}

template <class T>
Ref<T> SceneObject::find() const {
  for (auto& component : m_components) {
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::findAbove() const {
  for (auto* object = this; object; object = object->m_parent) {
    if (auto found = object->find<T>()) return found;
  }
  return {};
}

template <class F>
bool SceneObject::visitBelow(bool inactiveToo, F&& f) const {
  if (!inactiveToo && !m_active) return false;
  if (f(*this)) return true;
  for (auto& child : m_children) {
    if (child->visitBelow(inactiveToo, f)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneObject::findBelow(bool inactiveToo) const {
  Ref<T> found;
  visitBelow(inactiveToo, [&](const SceneObject& o) { return bool(found = o.find<T>()); });
  return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::findAllBelow(bool inactiveToo) const {
  std::vector<Ref<T>> all;
  visitBelow(inactiveToo, [&](const SceneObject& o) {
    for (auto& component : o.m_components) {
      if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
    }
    return false;
  });
  return all;
}

// How field descriptions fill a reference and follow it.
template <class T>
bool bindTo(Ref<T>& reference, SceneObject* object) {
  if constexpr (std::is_same_v<T, SceneObject>)
    reference = object;
  else
    reference = object ? object->find<T>() : nullptr;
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
