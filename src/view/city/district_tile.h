#pragma once
#include "data/world/district_definition.h"
#include "view/city/prop.h"

namespace PlayerView {
// A square of the street: its ground, and what stands at the kerb.
class DistrictTile : public Component {
 public:
  void Initialise(District&, const data::DistrictDefinition::TileTypeDefinition&, Random&);
  void CleanUp();
  const std::vector<Ref<Cullable>>& things() const { return m_things; }
  void markBossPlace(bool);  // while he is there, the ground shows it

  static const data::GroundTileData* groundOf(data::TileType, std::string_view districtType,
                                              bool bossEvent = false);
  // What stands along such a road in this kind of district, else in the first that has something.
  static const data::StreetPropData* GetPropTemplateMapping(data::TileType, std::string_view districtType);

 private:
  void destroyed() override { CleanUp(); }

  data::DistrictDefinition::TileTypeDefinition m_data;
  Ref<District> m_district;
  Ref<Model> m_ground;
  std::string m_template;
  Ref<SceneObject> m_propSet;
  std::vector<Ref<Cullable>> m_things;
};
}  // namespace PlayerView
