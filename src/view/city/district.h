#pragma once
#include "core/pools/typed_object_pool.h"
#include "engine/system/random.h"
#include "view/city/city_block.h"
#include "view/city/district_tile.h"

namespace PlayerView {
// The city of a fight: tiles of street, blocks of houses between them, and the country round it. What is
// there follows from its number, so that each looks the same whenever it is entered, and no two alike.
class District : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;

  // The nearest to a place come first; all stand after some frames.
  void Initialise(const std::string& districtType, std::shared_ptr<const data::DistrictDefinition>,
                  int number, Vector3 nearest);
  void CleanUp();
  // The blocks become those of another number, each as soon as nobody sees it.
  void renew(int number);
  bool isBuilt() const { return m_toBuild.empty(); }

  // It will have happened in a moment: not all that one blow strikes breaks at once.
  void AddPendingProcessHealthState(Building&, const CityHit&);
  void AddPendingProcessHealthState(Prop&, const CityHit&);

  void markBossPlace(bool marked);
  void adopt(CityProxy& proxy) { proxy.m_district = *this; }
  // The things and people in a street or yard: some are there this time, and come and go with the fight.
  std::vector<Ref<Cullable>> settle(SceneObject& place, Random&);
  void release(std::vector<Ref<Cullable>>& things);

  const std::string& districtType() const { return m_districtType; }
  Vector3 fight() const;  // where it is: houses farther away show less detail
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
  struct Plot {  // what is still to be built
    Vector3 place;
    std::function<void()> build;
  };

  void created() override;
  void destroyed() override;
  void lateUpdate() override;
  void planTiles();
  void planBlocks();
  void processHits();
  void renewUnseen();
  void showByDistance();
  Random chanceOf(Vector3 place) const;

  std::string m_districtType;
  std::shared_ptr<const data::DistrictDefinition> m_data;
  int m_number = 0;
  std::vector<Plot> m_toBuild;  // the next one last
  std::vector<Ref<DistrictTile>> m_tiles;
  std::vector<Ref<Model>> m_mapBorderTiles;
  std::vector<Ref<CityBlockLocator>> m_cityBlockLocators, m_toRenew;
  std::vector<PendingObjectHealthState> m_pendingProcessHealthState;
  Ref<SceneObject> m_floor;
  Ref<CityCullingManager> m_buildingCulling, m_propCulling;
  std::unique_ptr<ModelPool> m_models;
  std::unique_ptr<TypedObjectPool<SceneObject, std::string>> m_templates;
  double m_nextLook = 0;
};
}  // namespace PlayerView
