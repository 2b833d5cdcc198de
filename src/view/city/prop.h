#pragma once
#include <optional>

#include "data/world/city_scene.h"
#include "engine/space/collider.h"
#include "view/city/city_proxy.h"
#include "view/city/object_health.h"
#include "view/room/camera_occluder.h"

class Random;

namespace PlayerView {
// How a blow moves a thing: away from whoever strikes and up, farther the nearer and the larger he is. A step
// lets it jump where it stands.
struct Push {
  Vector3 velocity, spin;  // are added to its own
};
Push pushOf(const CityHit&, Vector3 place, float radius, int evoLevel, Random&);

// Something in the street, by its row: a lamp, a bench, a car. It never breaks, it flies; and who walks into
// it tramples it down.
class Prop : public CityProxy {
 public:
  RowOf<data::BuildingPropData> Id;
  std::vector<RowOf<data::BuildingPropData>> Alternatives;  // or one of these
  float m_spawnChance = 0.5f;

  bool Initialise(Random&);  // whether it is there at all, until it is asked again
  void ObjectHit(const CityHit&);
  void _ProcessHealthStates(const CityHit&);
  void trample(Vector3 foot, Vector3 way);
  void showFrom(float distance) override;
  void OnReveal() override;

  WORDS(Id)
  FIELDS(Id, Alternatives, m_spawnChance)
  COMPONENT(Prop)

 private:
  void created() override { chooseAmong(Id, Alternatives); }
  void findRow() override;
  const std::string& file() const override;
  void spawned() override;
  void leaves() override;
  bool isLarge() const;        // as a car is
  bool hidesSomebody() const;  // from the camera, as cars, lamps and trees do
  bool isWide() const;         // so that it would hide the fight if it flew
  void burst();
  bool canFly() const { return m_body && m_body->isEnabled(); }  // where the device is strong enough

  const data::BuildingPropData* m_data = nullptr;
  std::optional<Placement> m_home;
  Bounds m_bounds;  // of its model
  Ref<FreeBody> m_body;
  Ref<CameraOccluder> m_occluder;  // of what hides somebody
  bool m_isTrampled = false;
};

// No two of a kind stand alike: each time one comes, it is moved, turned and sized a little anew, or left
// out.
class PropSpawnVariation : public Component {
 public:
  // At most, to both sides; the second in degrees.
  Vector3 m_positionJitter{0.12f, 0, 0.25f}, m_rotationJitter{0, 14, 0}, m_scaleJitter{0.06f, 0.06f, 0.06f};
  float m_holeChance = 0;

  FIELDS(m_positionJitter, m_rotationJitter, m_scaleJitter, m_holeChance)
  COMPONENT(PropSpawnVariation)

 private:
  void enabled() override;
  void onProxySpawned(Ref<SceneObject>);
};
}  // namespace PlayerView
