#include "view/city/district_tile.h"

#include "player/tables/database.h"
#include "view/city/district.h"

namespace PlayerView {
using data::TileType;

const data::GroundTileData* DistrictTile::groundOf(TileType type, std::string_view districtType) {
  const data::GroundTileData* other = nullptr;
  for (auto& row : GameLogic::database<data::GroundTileDatabase>()) {
    if (row.m_tileType != type || row.m_isBossEventTile) continue;
    if (row.m_districtType == districtType) return &row;
    if (!other) other = &row;
  }
  return other;
}

const data::StreetPropData* DistrictTile::GetPropTemplateMapping(TileType type,
                                                                 std::string_view districtType) {
  const data::StreetPropData* other = nullptr;
  for (auto& row : GameLogic::database<data::StreetPropDatabase>()) {
    if (row.m_tileType != type) continue;
    if (row.m_districtType == districtType) return &row;
    if (!other) other = &row;
  }
  return other;
}

void DistrictTile::Initialise(District& district, const data::DistrictDefinition::TileTypeDefinition& data,
                              Random& chance) {
  CleanUp();
  m_district = district;
  object().setRotation(Quaternion::euler({0, degreesOf(data.m_rotationType), 0}));
  if (const auto* ground = groundOf(data.m_tileType, district.districtType())) {
    m_ground = district.models().getObject();
    m_ground->file = ground->m_tileModel;
    m_ground->shadow = false;
    m_ground->object().setParent(object(), SceneObject::Keep::Local);
    m_ground->object().setActive(true);
  }
  const auto* set = GetPropTemplateMapping(data.m_tileType, district.districtType());
  if (data.m_tileType == TileType::NoRoads || !set) return;
  m_template = set->m_prefab;
  m_propSet = district.templates().getObject(m_template);
  m_propSet->setParent(object(), SceneObject::Keep::Local);
  m_propSet->setLocal({});
  m_propSet->setActive(true);
  m_cullables = district.registerThings(*m_propSet, chance);
}

void DistrictTile::CleanUp() {
  if (!m_district) return;
  m_district->unregisterThings(m_cullables);
  if (m_propSet) m_district->templates().returnObject(*m_propSet, m_template);
  if (m_ground) m_district->models().returnObject(*m_ground);
  m_propSet = {};
  m_ground = {};
}
}  // namespace PlayerView
