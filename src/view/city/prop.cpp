#include "view/city/prop.h"

#include <algorithm>
#include <limits>

#include "engine/picture/quality.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/events/combat_events.h"
#include "platform/device/performance.h"
#include "player/game_state.h"
#include "player/tables/database.h"
#include "view/city/district.h"

namespace PlayerView {
DEFINE_COMPONENT(Prop)
DEFINE_COMPONENT(PropSpawnVariation)

namespace {
// Things get a shadow within this many metres of the fight, or fewer at lower image quality.
constexpr float propShadowReach = 7.5f;
// When a flying thing is hit again, it keeps at most this much of its speed, in metres a second.
constexpr float maxSpeedKept = 2;

Vector3 randomOffsetWithin(Vector3 most, Random& chance) {
  const auto draw = [&](float a) { return chance.between(-a, a); };
  const float x = draw(most.x), y = draw(most.y);
  return {x, y, draw(most.z)};
}
}  // namespace

Push pushOf(const CityHit& hit, Vector3 place, float attackerRadius, int attackerTier, Random& chance) {
  using enum data::DamageType;
  const bool isStep = hit.damageType == Footstep;
  const Vector3 way = place - hit.from;
  const float apart = std::clamp(length(way) - attackerRadius, 0.f, length(way)), tier = float(attackerTier);
  const float reach = hit.damageType == Cleave ? 4 : 5, lift = isStep || hit.damageType == Cleave ? 4 : 5;
  const float aside = std::max(2 * (reach - apart), 1.f), up = std::max(2 * (tier * lift / 5 - apart), 0.25f);
  const float wildness = hit.damageType == Cleave ? 0.2f : isStep ? 0.1f : 1;
  const Vector3 along = isStep ? Vector3{} : normalised(way);
  const bool isBeside = hit.source && !isStep && dot(along, hit.source->Facing) < 0.7071f;
  const float spin = aside * chance.between(1, 5) * wildness * tier * 0.2f * (isBeside ? 1 : -1);
  return {lerp(along * aside, Vector3{0, up, 0}, 0.45f), {0, spin, isStep ? spin : 0}};
}

bool Prop::Initialise(Random& chance) {
  const bool stays = chance.between(0, 1) <= m_spawnChance;
  object().setActive(stays);
  return stays;
}

const std::string& Prop::file() const {
  static const std::string none;
  return m_data ? m_data->m_prefabReference : none;
}

void Prop::findTableRow() { m_data = GameLogic::tableRow<data::BuildingPropDatabase>(Id); }

void Prop::OnReveal() {
  if (!m_data) findTableRow();
  ProxyDbCityPrefab::OnReveal();
}

void Prop::InitInstance() {
  if (!m_home) m_home = object().local();
  m_health.resetToFull(std::numeric_limits<double>::max());
  if (const auto* model = instance()->data()) m_bounds = model->bounds;
  if (!m_occluder) {
    m_occluder = object().add<CameraOccluder>();
    m_occluder->IsSmall = true;
  }
  m_occluder->IsLow = !canHideCharacter();
  m_occluder->setEnabled(true);
  if (!m_body) {
    object().layer = Layer::Props;
    m_body = object().add<FreeBody>();
  }
  m_body->centre = m_bounds.centre();
  m_body->size = m_bounds.size();
  m_body->setEnabled(true);
  m_body->sleep();
}

bool Prop::canFly() const {
  return m_body && m_body->isEnabled() &&
         platform::performance().DevicePerformanceLevel() == platform::PerformanceLevel::High;
}

bool Prop::canHideCharacter() const { return m_bounds.size().z > 1.4f || m_bounds.size().y > 2; }

// Called just before the prop's model returns to the pool.
void Prop::PrepareForReuse() {
  if (m_occluder) m_occluder->setEnabled(false);
  if (m_body) m_body->setEnabled(false);
  // Put the prop back to its place: a hit may have thrown it away.
  object().setLocal(*m_home);
}

void Prop::updateDetail(float distanceToFight) {
  // A shadow disappears at this multiple of the distance at which it appears. With 1, it would flicker.
  constexpr float lossFactor = 2;
  if (IsCulled()) return;
  bool& shadow = instance()->shadow;
  shadow = distanceToFight < propShadowReach * quality().shade * (shadow ? lossFactor : 1);
}

void Prop::ObjectHit(const CityHit& hit) {
  if (!m_health.isAlive || IsCulled()) return;
  m_health.subtract(hit.damage);
  m_district->AddPendingProcessHealthState(*this, hit);
}

void Prop::_ProcessHealthStates(const CityHit& hit) {
  if (!m_health.isAlive || IsCulled()) return;
  ApplyMovementEffects(hit);
  if (m_health.remaining > 0) return;
  m_health.isAlive = false;
  GameLogic::combatEvents().PropDestroyed(object());
}

void Prop::ApplyMovementEffects(const CityHit& hit) {
  const GameLogic::Fighter who = hit.source ? hit.source : GameLogic::activeMonster();
  if (!who || !canFly() || hit.damageType == data::DamageType::UNSPECIFIED) return;
  const int evoLevel = who->IsPlayerCharacter ? who->EvoLevel() : 1;
  const Push push = pushOf(hit, object().position(), who->Radius(), evoLevel, cosmeticRandom());
  const float speed = length(m_body->velocity);
  m_body->velocity = m_body->velocity * (speed > maxSpeedKept ? maxSpeedKept / speed : 1) + push.velocity;
  m_body->spin = m_body->spin + push.spin;
}

void PropSpawnVariation::enabled() {
  if (const auto prop = object().findHere<Prop>())
    on(prop->OnProxySpawned, &PropSpawnVariation::onProxySpawned);
}

void PropSpawnVariation::onProxySpawned(Ref<SceneObject> instance) {
  Random& chance = cosmeticRandom();
  instance->setActive(m_holeChance < chance.between(0, 1));
  instance->setLocalPosition(randomOffsetWithin(m_positionJitter, chance));
  instance->setLocalRotation(Quaternion::euler(randomOffsetWithin(m_rotationJitter, chance)));
  instance->setLocalScale(Vector3{1, 1, 1} + randomOffsetWithin(m_scaleJitter, chance));
}
}  // namespace PlayerView
