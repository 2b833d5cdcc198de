#pragma once
#include "data/world/district_definition.h"
#include "view/city/building.h"
#include "view/city/prop.h"

namespace PlayerView {
// A block of houses around a yard. From afar it is one model; near the fight, each house has its own.
class CityBlock : public ICullable {
 public:
  ResourcePath far;

  // Registers the block's houses, things and people with the district. The block must be at its place.
  void registerInDistrict(District&, Random&);
  void unregisterFromDistrict();  // undoes registerInDistrict()
  void OnReveal() override;
  void OnCull() override;
  bool hasVisibleHouses() const { return m_seenHouses > 0; }
  void updateHouseDetail(Vector3 fight);  // shows more details of houses that are near the fight
  const std::vector<Ref<Building>>& buildings() const { return m_buildings; }

  FIELDS(far)
  COMPONENT(CityBlock)

 private:
  void show(bool near);

  std::vector<Ref<Building>> m_buildings;
  std::vector<Ref<ICullable>> m_things;
  std::vector<Ref<Model>> m_grounds;  // the block's own models, such as its ground
  Ref<Model> m_far;                   // shown from afar in place of the whole block
  Ref<District> m_district;
  int m_seenHouses = 0;  // number of this block's houses that are near the fight and in the camera's view
};

// A place between the roads for one block of houses. The district's number decides which block stands there.
class CityBlockLocator : public Component {
 public:
  void Initialize(const data::DistrictDefinition::CityBlockSpawnData&);
  Ref<SceneObject> SpawnCityBlock(District&, Random&);  // puts a random block here; returns null if none fits
  void CleanUp();
  void ClearOutArea(Vector3 centre, float radius);
  const Ref<CityBlock>& block() const { return m_block; }
  // Returns the blocks that can stand at this place. If `requireDistrictTypeMatch` is true, only those for
  // `districtType`.
  std::vector<const data::CityBlockData*> GetCityblockCandidates(std::string_view districtType,
                                                                 bool requireDistrictTypeMatch) const;

 private:
  void destroyed() override { CleanUp(); }

  data::DistrictDefinition::CityBlockSpawnData m_data;
  Ref<District> m_district;
  std::string m_template;
  Ref<SceneObject> m_instance;
  Ref<CityBlock> m_block;
};
}  // namespace PlayerView
