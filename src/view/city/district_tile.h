#pragma once
#include "data/world/district_definition.h"
#include "view/city/prop.h"

namespace PlayerView {
// One tile of street: its ground, and the things beside the road.
class DistrictTile : public Component {
 public:
  void Initialise(District&, const data::DistrictDefinition::TileTypeDefinition&, Random&);
  void CleanUp();
  const std::vector<Ref<ICullable>>& cullables() const { return m_cullables; }

  static const data::GroundTileData* groundOf(data::TileType, std::string_view districtType);
  // Returns the things beside this kind of road. If this type of district has none, returns those of another
  // type.
  static const data::StreetPropData* GetPropTemplateMapping(data::TileType, std::string_view districtType);

 private:
  void destroyed() override { CleanUp(); }

  Ref<District> m_district;
  Ref<Model> m_ground;
  std::string m_template;
  Ref<SceneObject> m_propSet;
  std::vector<Ref<ICullable>> m_cullables;
};
}  // namespace PlayerView
