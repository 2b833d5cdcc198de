#include "view/city/building.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/trace.h"
#include "engine/picture/quality.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/events/combat_events.h"
#include "player/tables/database.h"
#include "view/city/district.h"

namespace PlayerView {
DEFINE_COMPONENT(Building)

namespace {
// At the highest image quality, houses get all details within this distance from the fight, in metres.
constexpr float detailedWithin = 9;
}  // namespace

void Building::created() {
  chooseRandomVariant(Id, Alternatives);
  findTableRow();
}

void Building::findTableRow() { m_data = GameLogic::tableRow<data::BuildingDatabase>(Id); }

const std::string& Building::file() const {
  static const std::string none;
  return m_data ? m_data->m_prefab : none;
}

BuildingDestructionEffects::BuildingFxSize Building::GetFxSizeForArea(float area) {
  using enum BuildingDestructionEffects::BuildingFxSize;
  if (area > 5.23f) return Large;
  return area > 2.56f ? Medium : Small;
}

void Building::InitInstance() {
  const int height = std::max(static_cast<int>(m_data->m_heightType), 1);
  const auto* health = GameLogic::tableRow<data::BuildingHealthDatabase>(std::to_string(height));
  m_health.resetToFull(health ? health->m_buildingHealth : 1);
  m_form = Form::Whole;
  m_isNear = true;
  if (!m_walls) {
    object().layer = Layer::DestructibleStatics;
    m_walls = object().add<Collider>();
    m_occluder = object().add<CameraOccluder>();
  }
  if (const auto* model = instance()->data()) {
    m_walls->centre = model->bounds.centre();
    m_walls->size = model->bounds.size();
  }
  m_size = GetFxSizeForArea(m_walls->size.x * m_walls->size.z);
  m_walls->setEnabled(true);
  m_occluder->IsLow = false;
  m_occluder->setEnabled(true);
}

void Building::PrepareForReuse() {
  m_falling.stop();
  m_throwing.stop();
  if (m_roofThing) m_roofThing->destroy();
  if (m_destructionEffects) m_destructionEffects->CleanUp();
  if (m_occluder) m_occluder->setEnabled(false);
  if (m_walls) m_walls->setEnabled(false);
}

void Building::updateDetail(float distanceToFight) {
  if (IsCulled()) return;
  if (const bool isNear = distanceToFight < detailedWithin * quality().detail; isNear != m_isNear) {
    m_isNear = isNear;
    setForm(m_form);
  }
}

void Building::setForm(Form form) {
  m_form = form;
  const char* suffix = form == Form::Damaged     ? "-damaged"
                       : form == Form::Destroyed ? "-destroyed"
                       : m_isNear                ? ""
                                                 : "-far";
  instance()->file = file() + suffix;
}

void Building::ClearOutArea(Vector3 centre, float radius) {
  if (IsCulled() || distance(object().position(), centre) > radius) return;
  m_health.remaining = m_health.maxHealth / 2;
  m_health.isAlive = false;
  setForm(Form::Damaged);
}

void Building::ObjectHit(const CityHit& hit) {
  if (!m_health.isAlive || IsCulled()) return;
  m_health.subtract(hit.damage);
  m_district->AddPendingProcessHealthState(*this, hit);
}

BuildingDestructionEffects& Building::effects() {
  if (!m_destructionEffects) {
    m_destructionEffects = object().add<BuildingDestructionEffects>();
    m_destructionEffects->size = m_size;
    m_destructionEffects->wallColour = m_data->m_wallColour;
    m_destructionEffects->height =
        BuildingDestructionEffects::BuildingFxSize(1 + int(m_data->m_heightType) / 2);
  }
  m_destructionEffects->ShakeTargets = {instance()->object()};
  return *m_destructionEffects;
}

void Building::_ProcessHealthStates(const CityHit& hit) {
  using enum BuildingDestructionEffects::BuildingState;
  if (!m_health.isAlive || IsCulled()) return;
  effects().Hit(float(hit.damage / m_health.maxHealth), float(m_health.remainingShare()), hit.damageType);
  const bool opens = m_health.remainingShare() < 0.5 && m_form == Form::Whole;
  if (opens) {
    setForm(Form::Damaged);
    start(m_throwing, dropRoofObject());
  }
  if (m_health.remaining <= 0) {
    m_health.isAlive = false;
    m_walls->setEnabled(false);
    effects().SetState(Destroyed, hit.from);
    start(m_falling, turnIntoRuin());
    trace("HouseFalls", {{"house", Id}});
    GameLogic::combatEvents().BuildingDestroyed(object());
  } else if (opens) {
    effects().SetState(Damaged, hit.from);
    trace("HouseOpens", {{"house", Id}});
  }
}

// Throws the roof object down into the street, where it soon disappears.
Routine<> Building::dropRoofObject() {
  constexpr float stays = 2.5f;     // seconds from the throw until the roof object is gone
  constexpr float shrinks = 0.25f;  // seconds for which the roof object shrinks before it disappears
  constexpr float gravity = 14, up = 4;
  // The roof object lands this many metres in front of the house's middle. Farther on, it would hide
  // monsters.
  constexpr float kerb = 2;
  m_roofThing = object().addChild("Roof thing");
  const Ref<Model> thing = m_roofThing->add<Model>();
  thing->file = file() + "-thing";
  // A small occluder is invisible while it hides the fight from the camera.
  m_roofThing->add<CameraOccluder>().IsSmall = true;
  const float tall = thing->data() ? thing->data()->bounds.size().y : 0;
  const Vector3 roof{0, m_walls->centre.y + m_walls->size.y / 2 - tall, 0.8f};
  const Vector3 street{cosmeticRandom().between(-1, 1), 0, kerb};
  const float flight = (up + std::sqrt(up * up + 2 * gravity * roof.y)) / gravity;
  for (float passed = 0; passed < stays; passed += float(clock().delta)) {
    const float air = std::min(passed, flight), way = air / flight;
    Vector3 place = lerp(roof, street, way);
    place.y = roof.y + up * air - gravity * air * air / 2;
    // No shadow in the air: the roof object may fly above the picture, and its shadow would seem to be
    // nobody's.
    thing->shadow = passed >= flight;
    m_roofThing->setLocal({place, Quaternion::euler({360 * way, 0, 0}),
                           Vector3{1, 1, 1} * std::min((stays - passed) / shrinks, 1.f)});
    co_await nextFrame();
  }
  m_roofThing->destroy();
}

// Replaces the house by its ruin when the dust is thickest.
Routine<> Building::turnIntoRuin() {
  co_await seconds(BuildingDestructionEffects::fallSeconds);
  setForm(Form::Destroyed);
  m_occluder->setEnabled(false);  // the ruin is opaque, even if the house was not
  m_occluder->IsLow = true;
  m_occluder->setEnabled(true);
}
}  // namespace PlayerView
