#pragma once
#include "data/world/district_definition.h"
#include "view/city/building.h"
#include "view/city/prop.h"

namespace PlayerView {
// A block of houses around a yard. From afar it is one model; near the fight, each house has its own.
class CityBlock : public Cullable {
 public:
  ResourcePath far;

  // Registers the houses, things and people of the block with the district, once the block is at its place.
  // Chooses at random which things appear.
  void registerInDistrict(District&, Random&);
  void unregisterFromDistrict();  // undoes registerInDistrict()
  void OnReveal() override;
  void OnCull() override;
  bool hasVisibleHouses() const { return m_seenSquares > 0; }
  void updateHouseDetail(Vector3 fight);  // shows more details of houses that are near the fight
  const std::vector<Ref<Building>>& buildings() const { return m_buildings; }

  FIELDS(far)
  COMPONENT(CityBlock)

 private:
  void show(bool near);

  std::vector<Ref<Building>> m_buildings;
  std::vector<Ref<Cullable>> m_things;
  // The block's own models, such as its ground. From afar, the single model `m_far` is shown in place of them
  // and the houses.
  std::vector<Ref<Model>> m_grounds;
  Ref<Model> m_far;
  Ref<District> m_district;
  int m_seenSquares = 0;  // despite its name, how many houses of this block stand on visible squares
};

// A place between the roads for one block. Each time a district is built, a random block of the right shape
// is put there.
class CityBlockLocator : public Component {
 public:
  void Initialize(const data::DistrictDefinition::CityBlockSpawnData&);
  Ref<SceneObject> SpawnCityBlock(District&, Random&);  // puts a random block here; null if none fits
  void CleanUp();
  void ClearOutArea(Vector3 centre, float radius);
  const Ref<CityBlock>& block() const { return m_block; }
  // Returns all blocks that fit here. If `requireDistrictTypeMatch` is set, returns only those that are made
  // for this type of district.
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
