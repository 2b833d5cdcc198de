#pragma once
#include "data/world/city_scene.h"
#include "engine/space/collider.h"
#include "view/city/object_health.h"
#include "view/city/proxy_db_city_prefab.h"
#include "view/effects/building_destruction_effects.h"
#include "view/room/camera_occluder.h"

namespace PlayerView {
// A house. Hits make it crack, break open and collapse. Whenever it comes into view again, it is whole.
class Building : public ProxyDbCityPrefab {
 public:
  RowOf<data::BuildingData> Id;
  std::vector<RowOf<data::BuildingData>> Alternatives;  // the house is one of these or `Id`, chosen at random

  // Lowers the house's health at once; the effects follow a moment later. Only visible houses can be hit.
  void ObjectHit(const CityHit&);
  void _ProcessHealthStates(const CityHit&);
  // Makes the house look damaged if it is visible and within `radius` metres of `centre`. Further hits then
  // change nothing.
  void ClearOutArea(Vector3 centre, float radius);
  void updateDetail(float distanceToFight) override;
  const ObjectHealth& health() const { return m_health; }
  BuildingDestructionEffects::BuildingFxSize GetBuildingSize() const { return m_size; }  // not used yet
  static BuildingDestructionEffects::BuildingFxSize GetFxSizeForArea(float area);

  WORDS(Id)
  FIELDS(Id, Alternatives)
  COMPONENT(Building)

 private:
  enum class Form { Whole, Damaged, Destroyed };

  void created() override;
  void findTableRow() override;
  const std::string& file() const override;
  void InitInstance() override;
  void PrepareForReuse() override;
  void setForm(Form);
  BuildingDestructionEffects& effects();  // returns the effects of damage; the first call creates them
  Routine<> turnIntoRuin();
  Routine<> dropRoofObject();

  const data::BuildingData* m_data = nullptr;
  ObjectHealth m_health;
  Form m_form{};
  BuildingDestructionEffects::BuildingFxSize m_size{};
  Ref<BuildingDestructionEffects> m_destructionEffects;
  bool m_isNear = false;
  Ref<Collider> m_walls;
  Ref<CameraOccluder> m_occluder;
  RoutineHandle m_falling, m_throwing;
  Ref<SceneObject> m_roofThing;  // the object that falls from the roof
};
}  // namespace PlayerView
