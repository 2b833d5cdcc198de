#pragma once
#include "data/world/city_scene.h"
#include "engine/scene/component.h"

class Random;

namespace PlayerView {
ENUM(SpawnMode, Single, SetNumber, RandomRange, Endpoints)
ENUM(RotateMode, None, TowardEnd, TowardStart, Random)

// How a row of small things is laid out, such as a fence or a queue of cones.
struct LinearSpawnDefinition {
  struct SpawnList {
    // The type of district that uses this list of models. Empty: all types without a list of their own.
    data::DistrictTypeId m_districtType;
    std::vector<ResourcePath> m_spawnPool;
    WORDS(m_districtType)
    FIELDS(m_districtType, m_spawnPool)
  };
  std::vector<SpawnList> m_spawnList;
  SpawnMode m_spawnMode{};
  RotateMode m_rotateMode{};
  int m_instances = 0;                         // number of things in the row if m_spawnMode is SetNumber
  int m_minInstances = 0, m_maxInstances = 0;  // range of the number of things if m_spawnMode is RandomRange
  float m_holeChance = 0;                      // probability that a thing of the row is left out
  // How far things may be moved along the row at random. The thing with index i is moved by up to i times
  // this share of the row's length.
  float m_spaceJitter = 0;
  // The largest random changes of each thing; angles are in degrees.
  Vector3 m_positionJitter, m_rotationJitter, m_scaleJitter;
  Vector3 m_baseRotation;  // fixed part of each thing's rotation, in degrees; RotateMode::Random ignores it
  FIELDS(m_spawnList, m_spawnMode, m_rotateMode, m_instances, m_minInstances, m_maxInstances, m_holeChance,
         m_spaceJitter, m_positionJitter, m_rotationJitter, m_scaleJitter, m_baseRotation)
};

// Places things along a line. If an end moves, they are placed again. Only content/Gallery uses this class.
class LinearPropSpawner : public Component {
 public:
  ResourcePath m_spawnDefinition;
  data::DistrictTypeId m_districtType;
  Vector3 start, end{0, 0, 1};  // ends of the line, relative to this object
  int m_lowMemoryMaxSpawn = 2;
  float m_lowMemorySpawnChance = 0.3f;
  // How the things along the line are turned, if the file `m_spawnDefinition` does not set it.
  RotateMode m_rotateMode{};

  void SetStartPosition(Vector3 world);
  void SetEndPosition(Vector3 world);
  void Refresh();
  const std::vector<Ref<SceneObject>>& spawned() const { return m_spawnedObjects; }

  FIELDS(m_spawnDefinition, m_districtType, start, end, m_lowMemoryMaxSpawn, m_lowMemorySpawnChance,
         m_rotateMode)
  COMPONENT(LinearPropSpawner)

 private:
  void firstFrame() override { Refresh(); }
  void addRandomModel(const std::vector<ResourcePath>& pool);
  void placeObjects(const LinearSpawnDefinition&);
  void turnObject(SceneObject&, const LinearSpawnDefinition&) const;

  std::vector<Ref<SceneObject>> m_spawnedObjects;
};
}  // namespace PlayerView
