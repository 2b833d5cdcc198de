#pragma once
#include "data/world/city_scene.h"
#include "engine/scene/component.h"

class Random;

namespace PlayerView {
// Whether a thing is right for a place on a house that stands in those districts.
bool ValidateDistrictType(const data::BuildingData::PropLocator&, const std::vector<data::DistrictTypeId>&,
                          data::DistrictAvailability);
bool ValidateCollections(const data::BuildingData::PropLocator&, const std::vector<FreeText>& collections);
bool ValidateArea(const data::BuildingData::PropLocator&, Vector3 size);

// A plot that chooses its own house, and what hangs on its walls and stands on its roof.
class DistrictSubtileBuilding : public Component {
 public:
  data::DistrictTypeId m_currentDistrictType;
  RowOf<data::BuildingData> m_buildingOverride;  // always this one, and bare
  bool m_isNullBuilding = false;                 // stays empty

  void RefreshBuilding();
  const Ref<SceneObject>& building() const { return m_currentBuilding; }

  FIELDS(m_currentDistrictType, m_buildingOverride, m_isNullBuilding)
  COMPONENT(DistrictSubtileBuilding)

 private:
  void firstFrame() override { RefreshBuilding(); }
  void put(const data::BuildingData&, float wallsBeyondMesh);
  void SpawnBuildingProps(const data::BuildingData&);
  Ref<SceneObject> SpawnBuildingProp(const data::BuildingData::PropLocator&, data::DistrictAvailability);
  Ref<SceneObject> hang(const std::string& model, const data::BuildingData::PropLocator&);

  Ref<SceneObject> m_currentBuilding;
};
}  // namespace PlayerView
