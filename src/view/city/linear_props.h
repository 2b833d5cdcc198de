#pragma once
#include "data/world/city_scene.h"
#include "engine/scene/component.h"

class Random;

namespace PlayerView {
ENUM(SpawnMode, Single, SetNumber, RandomRange, Endpoints)
ENUM(RotateMode, None, TowardEnd, TowardStart, Random)

// How a row of small things is laid out: a fence, a queue of cones.
struct LinearSpawnDefinition {
  struct SpawnList {
    data::DistrictTypeId m_districtType;  // none: for all that have no list of their own
    std::vector<ResourcePath> m_spawnPool;
    WORDS(m_districtType)
    FIELDS(m_districtType, m_spawnPool)
  };
  std::vector<SpawnList> m_spawnList;
  SpawnMode m_spawnMode{};
  RotateMode m_rotateMode{};
  int m_instances = 0, m_minInstances = 0, m_maxInstances = 0;  // by the mode
  float m_holeChance = 0;                                       // of each thing in a row to be left out
  float m_spaceJitter = 0;                                      // shares of the way
  Vector3 m_positionJitter, m_rotationJitter, m_scaleJitter, m_baseRotation;  // degrees
  FIELDS(m_spawnList, m_spawnMode, m_rotateMode, m_instances, m_minInstances, m_maxInstances, m_holeChance,
         m_spaceJitter, m_positionJitter, m_rotationJitter, m_scaleJitter, m_baseRotation)
};

// Lays things along a line, once it begins and whenever an end is moved.
class LinearPropSpawner : public Component {
 public:
  ResourcePath m_spawnDefinition;
  data::DistrictTypeId m_districtType;
  Vector3 start, end{0, 0, 1};  // from its object
  int m_lowMemoryMaxSpawn = 2;
  float m_lowMemorySpawnChance = 0.3f;
  RotateMode m_rotateMode{};  // if the definition names none

  void SetStartPosition(Vector3 world);
  void SetEndPosition(Vector3 world);
  void Refresh();
  const std::vector<Ref<SceneObject>>& spawned() const { return m_spawnedObjects; }

  FIELDS(m_spawnDefinition, m_districtType, start, end, m_lowMemoryMaxSpawn, m_lowMemorySpawnChance,
         m_rotateMode)
  COMPONENT(LinearPropSpawner)

 private:
  void firstFrame() override { Refresh(); }
  void add(const std::vector<ResourcePath>& pool);
  void place(const LinearSpawnDefinition&);
  void turn(SceneObject&, const LinearSpawnDefinition&) const;

  std::vector<Ref<SceneObject>> m_spawnedObjects;
};
}  // namespace PlayerView
