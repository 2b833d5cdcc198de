#pragma once
#include <optional>

#include "data/world/city_scene.h"
#include "engine/space/collider.h"
#include "view/city/object_health.h"
#include "view/city/proxy_db_city_prefab.h"
#include "view/room/camera_occluder.h"

class Random;

namespace PlayerView {
// How a hit throws a thing in the street. Nearer and more evolved attackers throw it farther.
struct Push {
  Vector3 velocity, spin;
};
Push pushOf(const CityHit&, Vector3 place, float attackerRadius, int attackerTier, Random&);

// A thing in the street, such as a lamp. Blows and steps throw it into the air, but do not break it.
class Prop : public ProxyDbCityPrefab {
 public:
  RowOf<data::BuildingPropData> Id;
  // Other kinds that this prop can be: one of them or `Id` is chosen at random.
  std::vector<RowOf<data::BuildingPropData>> Alternatives;
  float m_spawnChance = 0.5f;

  bool Initialise(Random&);  // decides by chance whether the thing is there; returns true if it is
  void ObjectHit(const CityHit&);
  void _ProcessHealthStates(const CityHit&);
  void updateDetail(float distanceToFight) override;
  void OnReveal() override;

  WORDS(Id)
  FIELDS(Id, Alternatives, m_spawnChance)
  COMPONENT(Prop)

 private:
  void created() override { chooseRandomVariant(Id, Alternatives); }
  void findTableRow() override;
  const std::string& file() const override;
  void InitInstance() override;
  void PrepareForReuse() override;
  // Whether the thing can hide a character from the camera of the fight, which looks down at the street.
  bool canHideCharacter() const;
  void ApplyMovementEffects(const CityHit&);  // throws the prop into the air
  // Whether hits can throw this prop. Always false unless the graphics quality is High.
  bool canFly() const;

  const data::BuildingPropData* m_data = nullptr;
  ObjectHealth m_health;  // so high that hits only throw the thing
  std::optional<Placement> m_home;
  Bounds m_bounds;  // box around its model
  Ref<FreeBody> m_body;
  Ref<CameraOccluder> m_occluder;
};

// Moves, turns and scales a thing a little each time it appears, or leaves it out. So no two of a kind look
// alike.
class PropSpawnVariation : public Component {
 public:
  // The largest random changes in both directions: position in metres, rotation in degrees, and scale.
  Vector3 m_positionJitter{0.12f, 0, 0.25f}, m_rotationJitter{0, 14, 0}, m_scaleJitter{0.06f, 0.06f, 0.06f};
  float m_holeChance = 0;

  FIELDS(m_positionJitter, m_rotationJitter, m_scaleJitter, m_holeChance)
  COMPONENT(PropSpawnVariation)

 private:
  void enabled() override;
  void onProxySpawned(Ref<SceneObject>);
};
}  // namespace PlayerView
