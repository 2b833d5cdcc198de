#include "engine/scene/scene_object.h"

#include <algorithm>

#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"

namespace {
int s_living = 0;

auto findSibling(const std::vector<std::unique_ptr<SceneObject>>& siblings, const SceneObject* object) {
  return std::ranges::find(siblings, object, [](auto& sibling) { return sibling.get(); });
}
}  // namespace

SceneObject::SceneObject(Scene& scene, SceneObject* parent, std::string n, bool active)
    : name(std::move(n)), m_scene(scene), m_parent(parent), m_active(active) {
  ++s_living;
}
SceneObject::~SceneObject() { --s_living; }
int SceneObject::countAll() { return s_living; }

void SceneObject::adopt(std::unique_ptr<Component> component, unsigned visits, UpdateOrder updateOrder) {
  Component& c = *component;
  c.m_object = this;
  c.m_visits = visits;
  c.m_serial = uint64_t(updateOrder) << 56 | ++m_scene.m_made;
  m_components.push_back(std::move(component));
  // If the object is being destroyed, destroy the new component at once, without callbacks such as created().
  if (m_gone) c.callDestroyedAndEmptyRefs();
  c.callEnabledOrDisabled();
}

void SceneObject::remove(Component& component) {
  const auto at = std::ranges::find(m_components, &component, [](auto& c) { return c.get(); });
  m_scene.m_deadComponents.push_back(std::move(*at));
  m_components.erase(at);
  ++m_removed;
}

SceneObject& SceneObject::addChild(std::string n, bool active) {
  m_children.push_back(std::make_unique<SceneObject>(m_scene, this, std::move(n), active));
  SceneObject& child = *m_children.back();
  if (m_gone) child.callDestroyedAndEmptyRefs();
  return child;
}

SceneObject* SceneObject::child(std::string_view wanted) const {
  const auto found = std::ranges::find(m_children, wanted, [](auto& c) { return std::string_view(c->name); });
  return found == m_children.end() ? nullptr : found->get();
}

bool SceneObject::isWithin(const SceneObject* whole) const {
  const SceneObject* one = this;
  while (one && one != whole) one = one->m_parent;
  return one;
}

SceneObject* SceneObject::findDescendant(std::string_view wanted) const {
  std::vector<const SceneObject*> row{this};
  for (size_t i = 0; i < row.size(); ++i) {
    for (auto& child : row[i]->m_children) {
      if (child->name == wanted) return child.get();
      row.push_back(child.get());
    }
  }
  return nullptr;
}

void SceneObject::setParent(SceneObject& parent, Keep keep) {
  if (&parent == m_parent) return;
  if (parent.m_gone) return destroyNow();
  for (auto* above = &parent; above; above = above->m_parent) {
    if (above == this)
      throw std::logic_error(name + " cannot become a child of itself or of its own descendant");
  }
  const Placement before = world();
  auto& siblings = m_parent->m_children;
  const auto me = findSibling(siblings, this);
  auto self = std::move(const_cast<std::unique_ptr<SceneObject>&>(*me));
  siblings.erase(me);
  m_parent = &parent;
  parent.m_children.push_back(std::move(self));
  m_moved = true;
  ++m_scene.m_moves;
  if (keep == Keep::World) setWorld(before);
  callEnabledOrDisabled();
}

size_t SceneObject::siblingIndex() const {
  return m_parent ? findSibling(m_parent->m_children, this) - m_parent->m_children.begin() : 0;
}

void SceneObject::setSiblingIndex(size_t to) {
  auto& siblings = m_parent->m_children;
  const size_t from = siblingIndex();
  to = std::min(to, siblings.size() - 1);
  const auto at = siblings.begin();
  if (from < to) std::rotate(at + from, at + from + 1, at + to + 1);
  if (to < from) std::rotate(at + to, at + from, at + from + 1);
}

void SceneObject::setActive(bool active) {
  if (m_active == active) return;
  m_active = active;
  callEnabledOrDisabled();
}

void SceneObject::callEnabledOrDisabled() {
  for (size_t i = 0; i < m_components.size(); ++i) {
    const unsigned removed = m_removed;
    m_components[i]->callEnabledOrDisabled();
    // If a callback has removed a component, the indices have changed: start again.
    if (m_removed != removed) i = size_t(-1);
  }
  const std::vector<Ref<SceneObject>> children = [this] {  // a copy: callbacks may change the children
    std::vector<Ref<SceneObject>> refs;
    for (auto& child : m_children) refs.push_back(child.get());
    return refs;
  }();
  for (auto child : children) {
    if (child) child->callEnabledOrDisabled();
  }
}

void SceneObject::destroy() { m_scene.m_toDestroy.push_back(this); }

void SceneObject::destroyAfter(double delay) { m_scene.routines.start(destroyLater(delay)); }
Routine<> SceneObject::destroyLater(double delay) {
  co_await seconds(delay);
  destroy();
}

// Calls destroyed() of all components on this object and below, and empties all Refs to them. Children come
// first.
void SceneObject::callDestroyedAndEmptyRefs() {
  m_gone = true;  // from now on, destroyNow() does nothing if a callback calls it
  for (size_t i = m_children.size(); i-- > 0;) {
    if (i < m_children.size()) m_children[i]->callDestroyedAndEmptyRefs();
  }
  for (size_t i = m_components.size(); i-- > 0;) {
    if (i < m_components.size()) m_components[i]->callDestroyedAndEmptyRefs();
  }
  emptyRefsForGood();
}

void SceneObject::destroyNow() {
  if (m_gone || !m_parent) return;
  m_gone = true;
  // The object now counts as inactive: this calls disabled() of the components on it and below it.
  callEnabledOrDisabled();
  callDestroyedAndEmptyRefs();
  auto& siblings = m_parent->m_children;
  const auto me = siblings.begin() + siblingIndex();
  m_scene.m_destroyedObjects.push_back(std::move(*me));
  siblings.erase(me);
}

const Placement& SceneObject::world() const {
  if (std::exchange(m_askedAt, m_scene.m_moves) == m_scene.m_moves) return m_world;
  if (!m_parent) {
    if (std::exchange(m_moved, false)) {
      m_world = m_local;
      ++m_version;
    }
    return m_world;
  }
  const Placement& outer = m_parent->world();
  if (m_moved || m_parentVersion != m_parent->m_version) {
    m_world = m_local.combinedWith(outer);
    m_parentVersion = m_parent->m_version;
    m_moved = false;
    ++m_version;
  }
  return m_world;
}

unsigned SceneObject::placeVersion() const {
  world();
  return m_version;
}

void SceneObject::setLocal(const Placement& placement) {
  m_local = placement;
  m_moved = true;
  ++m_scene.m_moves;
}
void SceneObject::setWorld(const Placement& placement) {
  setLocal(m_parent ? placement.relativeTo(m_parent->world()) : placement);
}
void SceneObject::setLocalPosition(Vector3 position) {
  setLocal({position, m_local.rotation, m_local.scale});
}
void SceneObject::setLocalRotation(Quaternion rotation) {
  setLocal({m_local.position, rotation, m_local.scale});
}
void SceneObject::setLocalScale(Vector3 scale) { setLocal({m_local.position, m_local.rotation, scale}); }
void SceneObject::setPosition(Vector3 position) {
  setLocalPosition(m_parent ? m_parent->world().toLocal(position) : position);
}
void SceneObject::setRotation(Quaternion rotation) {
  setLocalRotation(m_parent ? inverse(m_parent->rotation()) * rotation : rotation);
}
