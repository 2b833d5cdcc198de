#include "core/pools/spawn_pool.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/resources.h"
#include "engine/scene/copy_object.h"
#include "engine/scene/rect_transform.h"

SceneObject& SpawnPool::Spawn(const SceneObject& original, SceneObject& parent, bool setActive) {
  removeDestroyed();
  const auto free = std::find_if(m_copies.rbegin(), m_copies.rend(), [&](const Copy& copy) {
    return copy.parked && copy.original.get() == &original;
  });
  if (free == m_copies.rend()) {
    SceneObject& made = copyObject(original, parent, setActive);
    m_copies.push_back({original, made});
    return made;
  }
  free->parked = false;
  SceneObject& copy = *free->object;
  copy.setParent(parent, SceneObject::Keep::Local);
  auto place = original.local();
  if (copy.rect && original.rect) {
    *copy.rect = *original.rect;
    // On a canvas, keep the position of `copy`: a new position would make the layout move `copy.rect`.
    place.position = copy.local().position;
  }
  copy.setLocal(place);
  copy.setActive(setActive);
  return copy;
}

SceneObject& SpawnPool::Spawn(const std::string& resource, SceneObject& parent, bool setActive) {
  Ref<SceneObject>& original = m_templates[resource];
  if (!original) original = resources().instantiate(resource, object(), false);
  if (!original) throw std::runtime_error("there is no template " + resource);
  return Spawn(*original, parent, setActive);
}

void SpawnPool::Despawn(SceneObject& object) {
  const auto known = find(object);
  if (known == m_copies.end()) return object.destroy();
  if (known->parked) return;
  Copy copy = *known;
  m_copies.erase(known);
  copy.parked = true;
  m_copies.push_back(copy);
  object.setActive(false);
  object.setParent(this->object(), SceneObject::Keep::Local);
  copy.leaving.stop();
}

void SpawnPool::Despawn(SceneObject& object, double delay, RunsOn time) {
  const auto known = find(object);
  if (known != m_copies.end() && (known->parked || known->leaving.running())) return;
  const RoutineHandle leaving = start(despawnAfter(
      object, gameOrRealTime(object, time) == RunsOn::RealTime ? unscaledSeconds(delay) : seconds(delay)));
  if (const auto still = find(object); still != m_copies.end()) still->leaving = leaving;
}

Routine<> SpawnPool::despawnAfter(Ref<SceneObject> copy, Wait delay) {
  co_await delay;
  if (copy) Despawn(*copy);
}

std::vector<SpawnPool::Copy>::iterator SpawnPool::find(const SceneObject& object) {
  return std::ranges::find_if(m_copies, [&](const Copy& copy) { return copy.object.get() == &object; });
}

// Removes copies that other code has destroyed, and unused ones whose original is gone: nobody can request
// these.
void SpawnPool::removeDestroyed() {
  for (auto& copy : m_copies) {
    if (copy.parked && !copy.original && copy.object) copy.object->destroyNow();
  }
  std::erase_if(m_copies, [](const Copy& copy) { return !copy.object; });
}
