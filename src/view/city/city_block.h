#pragma once
#include "data/world/district_definition.h"
#include "view/city/building.h"
#include "view/city/prop.h"

namespace PlayerView {
// Rows of houses round a yard. From afar it is one model, from near its houses.
class CityBlock : public Cullable {
 public:
  ResourcePath far;

  void settle(District&, Random&);  // on its place: its things decide whether they are there
  void leave();                     // gives everything back
  void OnReveal() override;
  void OnCull() override;
  bool isNear() const { return m_seenSquares > 0; }
  void showHouses(Vector3 fight);  // each house as far as it is from there
  const std::vector<Ref<Building>>& buildings() const { return m_buildings; }

  FIELDS(far)
  COMPONENT(CityBlock)

 private:
  void show(bool near);

  std::vector<Ref<Building>> m_buildings;
  std::vector<Ref<Cullable>> m_things;
  std::vector<Ref<Model>> m_grounds;  // what else is there from near
  Ref<Model> m_far;
  Ref<District> m_district;
  int m_seenSquares = 0;  // of the ground, with houses of this block
};

// A place between the roads for a block of its shape: another one for each district.
class CityBlockLocator : public Component {
 public:
  void Initialize(const data::DistrictDefinition::CityBlockSpawnData&);
  Ref<SceneObject> SpawnCityBlock(District&, Random&);  // none if there is none of that shape
  void CleanUp();
  void ClearOutArea(Vector3 centre, float radius);
  const Ref<CityBlock>& block() const { return m_block; }
  // All that fit. Of several kinds of district only this one's count, if they must match.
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
