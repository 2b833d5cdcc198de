#pragma once
#include "data/world/city_scene.h"
#include "engine/scene/component.h"

class Random;

namespace PlayerView {
// Whether a decoration for the district types `ofProp` suits this place on a house. `ofBuilding`: the
// district types of the house, which count if the place has no type of its own.
bool ValidateDistrictType(const data::BuildingData::PropLocator& place,
                          const std::vector<data::DistrictTypeId>& ofProp,
                          data::DistrictAvailability ofBuilding);
// Whether a decoration from these collections suits this place on a house.
bool ValidateCollections(const data::BuildingData::PropLocator& place,
                         const std::vector<FreeText>& propCollections);
// Whether a decoration of this size fits this place on a house.
bool ValidateArea(const data::BuildingData::PropLocator& place, Vector3 propSize);

// A plot that chooses its own house and decorations. Only content/Gallery has such plots so far.
class DistrictSubtileBuilding : public Component {
 public:
  data::DistrictTypeId m_currentDistrictType;
  // The plot always has this house, without decorations; empty: a random one.
  RowOf<data::BuildingData> m_buildingOverride;
  bool m_isNullBuilding = false;  // true: the plot stays empty

  void RefreshBuilding();
  const Ref<SceneObject>& building() const { return m_currentBuilding; }

  FIELDS(m_currentDistrictType, m_buildingOverride, m_isNullBuilding)
  COMPONENT(DistrictSubtileBuilding)

 private:
  void firstFrame() override { RefreshBuilding(); }
  void createBuilding(const data::BuildingData&, float colliderScale);
  void SpawnBuildingProps(const data::BuildingData&);
  Ref<SceneObject> SpawnBuildingProp(const data::BuildingData::PropLocator& place,
                                     data::DistrictAvailability ofBuilding);
  Ref<SceneObject> addProp(const std::string& model, const data::BuildingData::PropLocator&);

  Ref<SceneObject> m_currentBuilding;
};
}  // namespace PlayerView
