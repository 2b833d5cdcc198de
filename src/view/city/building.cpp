#include "view/city/building.h"

#include "engine/loop/trace.h"
#include "engine/motion/timed_line.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "logic/events/combat_events.h"
#include "logic/tables/database.h"
#include "view/binder.h"
#include "view/city/district.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
DEFINE_COMPONENT(Building)

namespace {
constexpr float whole = 11, shaded = 15;  // units from the fight
constexpr double atMost = 0.4;            // of a house falls to one blow, so that it is seen to crack first
constexpr float fallTime = 0.45f, sinks = 2.5f;  // seconds, units
constexpr const char* sizes[] = {"small", "small", "medium", "large"};

void play(const char* effect, Vector3 place, float size) {
  if (Binder::EffectSystem) Binder::EffectSystem->playNamed(effect, {place, {}, {size, size, size}});
}
}  // namespace

void Building::created() {
  const int other = Alternatives.empty() ? -1 : dice().whole(-1, int(Alternatives.size()));
  if (other >= 0) Id = Alternatives[size_t(other)];
  m_data = GameLogic::tableRow<data::BuildingDatabase>(Id);
}

const std::string& Building::file() const {
  static const std::string none;
  return m_data ? m_data->m_prefab : none;
}

Building::BuildingFxSize Building::GetFxSizeForArea(float area) {
  if (area > 5.23f) return BuildingFxSize::Large;
  return area > 2.56f ? BuildingFxSize::Medium : BuildingFxSize::Small;
}

void Building::spawned() {
  const int height = std::max(static_cast<int>(m_data->m_heightType), 1);
  const auto* health = GameLogic::tableRow<data::BuildingHealthDatabase>(std::to_string(height));
  m_health.restore(health ? health->m_buildingHealth : 1);
  m_form = Form::Whole;
  m_isNear = true;
  if (!m_walls) {
    object().layer = Layer::DestructibleStatics;
    m_walls = object().add<Collider>();
    if (const auto* model = instance()->data()) {
      m_walls->centre = model->bounds.centre();
      m_walls->size = model->bounds.size();
    }
    m_size = GetFxSizeForArea(m_walls->size.x * m_walls->size.z);
  }
  m_walls->setEnabled(true);
}

void Building::leaves() {
  m_falling.stop();
  if (m_walls) m_walls->setEnabled(false);
}

void Building::showFrom(float distance) {
  if (IsCulled()) return;
  instance()->shadow = distance < shaded;
  if (const bool isNear = distance < whole; isNear != m_isNear) {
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
  m_health.hurt(std::min(hit.damage, m_health.maxHealth * atMost));
  m_district->AddPendingProcessHealthState(*this, hit);
}

void Building::_ProcessHealthStates(const CityHit& hit) {
  if (!m_health.isAlive || IsCulled()) return;
  const Vector3 place = object().position();
  const std::string size = sizes[static_cast<int>(m_size)];
  instance()->looks.displayCracks = 1;
  if (m_health.remaining <= 0) {
    m_health.isAlive = false;
    m_walls->setEnabled(false);
    cues().sound({.name = "house_collapses_" + size + "_1"});
    start(m_falling, fall(hit.from));
    trace("HouseFalls", {{"house", Id}});
    GameLogic::combatEvents().BuildingDestroyed(object());
  } else if (m_health.share() < 0.5 && m_form == Form::Whole) {
    setForm(Form::Damaged);
    trace("HouseOpens", {{"house", Id}});
    play("house_hit", place + Vector3{0, 1.5f, 0}, 1.2f);
    cues().sound({.name = "house_splits_" + size + "_1"});
  } else {
    cues().sound({.name = "house_hit_" + size + "_1"});
  }
}

// Away from the blow, into its own dust.
Routine<> Building::fall(Vector3 from) {
  const Ref<SceneObject> house = instance()->object();
  const Vector3 place = house->position(), away = normalised(Vector3{place.x - from.x, 0, place.z - from.z});
  const Quaternion upright = house->rotation();
  play("house_falls", place, 1.3f);
  for (float share = 0; share < 1; share += float(clock().delta) / fallTime) {
    house->setPosition(place - Vector3{0, sinks * share * share, 0});
    house->setRotation(Quaternion::around({away.z, 0, -away.x}, 22 * share) * upright);
    co_await nextFrame();
  }
  house->setPosition(place);
  house->setRotation(upright);
  setForm(Form::Destroyed);
  instance()->looks.displayCracks = 0;
}
}  // namespace PlayerView
