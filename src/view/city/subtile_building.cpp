#include "view/city/subtile_building.h"

#include <algorithm>
#include <map>

#include "engine/motion/model.h"
#include "engine/space/collider.h"
#include "engine/system/random.h"
#include "player/tables/database.h"

namespace PlayerView {
DEFINE_COMPONENT(DistrictSubtileBuilding)

namespace {
using data::BuildingData;
constexpr float PROP_SIZE_TOLERANCE = 0.2f;
// The collider of a randomly chosen house is larger than the house by this factor, so that pushed characters
// stop before its walls.
constexpr float roomAround = 1.2f;

template <class T>
const T& anyOf(const std::vector<T>& all) {
  return all[size_t(cosmeticRandom().whole(0, int(all.size())))];
}
}  // namespace

bool ValidateDistrictType(const BuildingData::PropLocator& place,
                          const std::vector<data::DistrictTypeId>& ofProp,
                          data::DistrictAvailability ofBuilding) {
  return std::ranges::any_of(ofProp, [&](auto& type) {
    return place.m_districtTypeOverride.empty() ? IsUsable(ofBuilding, type)
                                                : type == place.m_districtTypeOverride;
  });
}

bool ValidateCollections(const BuildingData::PropLocator& place,
                         const std::vector<FreeText>& propCollections) {
  return place.m_collectionFilter.empty() || std::ranges::any_of(place.m_collectionFilter, [&](auto& wanted) {
           return std::ranges::count(propCollections, wanted) > 0;
         });
}

bool ValidateArea(const BuildingData::PropLocator& place, Vector3 propSize) {
  return propSize.x <= place.m_area.x + PROP_SIZE_TOLERANCE &&
         propSize.z <= place.m_area.y + PROP_SIZE_TOLERANCE;
}

void DistrictSubtileBuilding::RefreshBuilding() {
  if (m_currentBuilding) m_currentBuilding->destroyNow();
  m_currentBuilding = {};
  if (m_isNullBuilding) return;
  if (!m_buildingOverride.empty()) {
    if (const auto* row = GameLogic::tableRow<data::BuildingDatabase>(m_buildingOverride))
      createBuilding(*row, 1);
    return;
  }
  std::vector<const BuildingData*> candidates;
  for (auto& row : GameLogic::database<data::BuildingDatabase>()) {
    if (IsUsable(row.m_districtAvailability, m_currentDistrictType)) candidates.push_back(&row);
  }
  if (candidates.empty()) return;
  const BuildingData& chosen = *anyOf(candidates);
  createBuilding(chosen, roomAround);
  SpawnBuildingProps(chosen);
}

void DistrictSubtileBuilding::createBuilding(const BuildingData& data, float colliderScale) {
  SceneObject& building = object().addChild(data.m_id);
  building.layer = Layer::DestructibleStatics;
  Model& model = building.add<Model>();
  model.file = data.m_prefab;
  Collider& walls = building.add<Collider>();
  if (const auto* file = model.data()) {
    walls.centre = file->bounds.centre();
    walls.size = file->bounds.size() * colliderScale;
  }
  m_currentBuilding = building;
}

// Puts decorations on the house.
void DistrictSubtileBuilding::SpawnBuildingProps(const BuildingData& data) {
  std::map<std::string, Ref<SceneObject>> made;
  for (auto& place : data.m_propLocators) {
    if (place.m_replicatorTarget.empty())
      made[place.m_id] = SpawnBuildingProp(place, data.m_districtAvailability);
  }
  // Only now decorate the places that copy the decoration of another place: the original must exist first.
  for (auto& place : data.m_propLocators) {
    const auto original = made.find(place.m_replicatorTarget);
    if (original != made.end() && original->second) addProp(original->second->findHere<Model>()->file, place);
  }
}

Ref<SceneObject> DistrictSubtileBuilding::SpawnBuildingProp(const BuildingData::PropLocator& place,
                                                            data::DistrictAvailability ofBuilding) {
  if (!place.m_propOverride.empty()) {
    const auto* row = GameLogic::tableRow<data::BuildingPropDatabase>(place.m_propOverride);
    return row ? addProp(row->m_prefabReference, place) : nullptr;
  }
  std::vector<const data::BuildingPropData*> candidates;
  for (auto& row : GameLogic::database<data::BuildingPropDatabase>()) {
    if (std::ranges::count(place.m_propTypeFilter, row.m_propType) > 0 &&
        ValidateDistrictType(place, row.m_districtType, ofBuilding) &&
        ValidateCollections(place, row.m_collections) &&
        ValidateArea(place, sharedModel(row.m_prefabReference)->bounds.size()))
      candidates.push_back(&row);
  }
  return candidates.empty() ? nullptr : addProp(anyOf(candidates)->m_prefabReference, place);
}

Ref<SceneObject> DistrictSubtileBuilding::addProp(const std::string& model,
                                                  const BuildingData::PropLocator& place) {
  SceneObject& prop = m_currentBuilding->addChild(place.m_id);
  prop.setLocalPosition(place.m_position);
  prop.setRotation(Quaternion::euler(place.m_rotation));
  prop.add<Model>().file = model;
  return prop;
}
}  // namespace PlayerView
