#include "view/city/linear_props.h"

#include <algorithm>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/motion/model.h"
#include "engine/system/random.h"
#include "platform/device/performance.h"

namespace PlayerView {
DEFINE_COMPONENT(LinearPropSpawner)

namespace {
[[maybe_unused]] const bool registeredAtStart =
    registerRecordToCheck<LinearSpawnDefinition>("Districts/Rows/");

Vector3 randomOffsetWithin(Vector3 most) {
  const float x = cosmeticRandom().between(-most.x, most.x), y = cosmeticRandom().between(-most.y, most.y);
  return {x, y, cosmeticRandom().between(-most.z, most.z)};
}

// Returns the models for this type of district, or else those for all types. Null if there are none.
const std::vector<ResourcePath>* poolFor(const LinearSpawnDefinition& data, const std::string& districtType) {
  const std::vector<ResourcePath>* pool = nullptr;
  for (auto& list : data.m_spawnList) {
    if (list.m_districtType == districtType || (list.m_districtType.empty() && !pool))
      pool = &list.m_spawnPool;
  }
  return pool && !pool->empty() ? pool : nullptr;
}

int chooseSpawnCount(const LinearSpawnDefinition& data) {
  switch (data.m_spawnMode) {
    case SpawnMode::Single: return 1;
    case SpawnMode::Endpoints: return 2;
    case SpawnMode::SetNumber: return data.m_instances;
    case SpawnMode::RandomRange: return cosmeticRandom().whole(data.m_minInstances, data.m_maxInstances + 1);
  }
  return 0;
}
}  // namespace

void LinearPropSpawner::SetStartPosition(Vector3 world) {
  const Vector3 moved = object().world().toLocal(world);
  if (distance(moved, start) < 1e-5f) return;
  start = moved;
  Refresh();
}

void LinearPropSpawner::SetEndPosition(Vector3 world) {
  const Vector3 moved = object().world().toLocal(world);
  if (distance(moved, end) < 1e-5f) return;
  end = moved;
  Refresh();
}

void LinearPropSpawner::Refresh() {
  const auto data = resources().load<LinearSpawnDefinition>(m_spawnDefinition);
  const auto* pool = poolFor(data, m_districtType);
  if (!pool) return;
  for (auto& old : m_spawnedObjects) {
    if (old) old->destroyNow();
  }
  m_spawnedObjects.clear();
  for (int i = chooseSpawnCount(data); i > 0; --i) addRandomModel(*pool);
  placeObjects(data);
}

void LinearPropSpawner::addRandomModel(const std::vector<ResourcePath>& pool) {
  const bool isShort = platform::performance().LowMemoryMode();
  if (isShort && (int(m_spawnedObjects.size()) >= m_lowMemoryMaxSpawn ||
                  cosmeticRandom().between(0, 1) > m_lowMemorySpawnChance))
    return;
  SceneObject& thing = object().addChild("thing");
  thing.add<Model>().file = pool[size_t(cosmeticRandom().whole(0, int(pool.size())))];
  m_spawnedObjects.push_back(thing);
}

void LinearPropSpawner::placeObjects(const LinearSpawnDefinition& data) {
  const bool isRow = data.m_spawnMode == SpawnMode::SetNumber || data.m_spawnMode == SpawnMode::RandomRange;
  const size_t count = m_spawnedObjects.size();
  for (size_t i = 0; i < count; ++i) {
    SceneObject& thing = *m_spawnedObjects[i];
    float way = i == 0 ? 0 : 1;
    if (isRow && count > 1) {
      const float step =
          1 / float(count - 1) + cosmeticRandom().between(-data.m_spaceJitter, data.m_spaceJitter);
      way = std::clamp(step * float(i), 0.f, 1.f);
    }
    thing.setLocalPosition(lerp(start, end, way));
    if (isRow) thing.setActive(cosmeticRandom().fraction() >= data.m_holeChance);
    turnObject(thing, data);
    thing.setLocalPosition(thing.local().position + randomOffsetWithin(data.m_positionJitter));
    thing.setLocalRotation(thing.local().rotation *
                           Quaternion::euler(randomOffsetWithin(data.m_rotationJitter)));
    thing.setLocalScale(thing.local().scale + randomOffsetWithin(data.m_scaleJitter));
  }
}

void LinearPropSpawner::turnObject(SceneObject& thing, const LinearSpawnDefinition& data) const {
  const Quaternion base = Quaternion::euler(data.m_baseRotation);
  const auto toward = [&](Vector3 to, Vector3 other) {
    const Vector3 at = thing.local().position, way = (distance(at, to) < 1e-5f ? other : to) - at;
    thing.setLocalRotation((way == Vector3{} ? Quaternion{} : Quaternion::looking(way)) * base);
  };
  switch (data.m_rotateMode == RotateMode::None ? m_rotateMode : data.m_rotateMode) {
    case RotateMode::None: thing.setLocalRotation(base); break;
    case RotateMode::TowardEnd: toward(end, start); break;
    case RotateMode::TowardStart: toward(start, end); break;
    case RotateMode::Random:
      thing.setLocalRotation(Quaternion::euler({0, cosmeticRandom().between(0, 360), 0}));
      break;
  }
}
}  // namespace PlayerView
