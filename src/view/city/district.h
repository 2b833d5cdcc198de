#pragma once
#include "core/pools/typed_object_pool.h"
#include "engine/system/random.h"
#include "view/city/city_block.h"
#include "view/city/district_tile.h"

namespace PlayerView {
// The streets, houses and open ground around the fight.
class District : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;

  // Starts to build the district. Parts near `buildOutwardsFrom` come first; all are there after some frames.
  void Initialise(const std::string& districtType, std::shared_ptr<const data::DistrictDefinition>,
                  int district, Vector3 buildOutwardsFrom);
  void CleanUp();
  // Replaces all blocks by those of this `district`. Each block changes only while the camera does not see
  // that block.
  void replaceBlocksWhenUnseen(int district);
  bool isBuilt() const { return m_toBuild.empty(); }

  // Shows the result of a hit after a short random delay, so that not everything that one attack hits breaks
  // at once.
  void AddPendingProcessHealthState(Building&, const CityHit&);
  void AddPendingProcessHealthState(Prop&, const CityHit&);

  void setDistrictOf(ProxyDbCityPrefab& proxy) { proxy.m_district = *this; }
  // Shows things and people in `place` while they are in view. Pass the result to unregisterThings() when
  // `place` is removed.
  std::vector<Ref<ICullable>> registerThings(SceneObject& place, Random&);
  void unregisterThings(std::vector<Ref<ICullable>>& things);

  const std::string& districtType() const { return m_districtType; }
  Vector3 fightPosition() const;  // far from it, houses and things show fewer details
  const std::vector<Ref<DistrictTile>>& Tiles() const { return m_tiles; }
  const std::vector<Ref<CityBlockLocator>>& CityBlockLocators() const { return m_cityBlockLocators; }
  Vector2 BoundsSize() const;

  ModelPool& models() { return *m_models; }
  TypedObjectPool<SceneObject, std::string>& templates() { return *m_templates; }
  CityCullingManager& buildingCulling() { return *m_buildingCulling; }
  CityCullingManager& propCulling() { return *m_propCulling; }

 private:
  struct PendingObjectHealthState {
    Ref<Building> building;
    Ref<Prop> prop;
    CityHit hit;
    double processTime;
  };
  struct UnbuiltPart {
    Vector3 place;
    std::function<void()> build;
  };

  void created() override;
  void destroyed() override;
  void lateUpdate() override;
  void buildNextPart();
  void queueTiles();
  void addBorder(int columns, int rows);  // adds the ground around the tiles
  void queueBlocks();
  void applyDueHits();
  void replaceUnseenBlock();
  void updateDetailByDistance();
  Random randomAt(Vector3 place) const;

  std::string m_districtType;
  std::shared_ptr<const data::DistrictDefinition> m_data;
  int m_number = 0;
  std::vector<UnbuiltPart> m_toBuild;  // parts that are not built yet; the last one in the list is built next
  std::vector<Ref<DistrictTile>> m_tiles;
  std::vector<Ref<Model>> m_mapBorderTiles;  // nothing uses it yet
  std::vector<Ref<CityBlockLocator>> m_cityBlockLocators, m_toRenew;
  std::vector<PendingObjectHealthState> m_pendingProcessHealthState;
  Ref<SceneObject> m_floor;
  Ref<CityCullingManager> m_buildingCulling, m_propCulling;
  std::unique_ptr<ModelPool> m_models;
  std::unique_ptr<TypedObjectPool<SceneObject, std::string>> m_templates;
  double m_nextLook = 0;
};
}  // namespace PlayerView
