#include "view/city/crowd_cluster.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/system/random.h"

namespace PlayerView {
DEFINE_COMPONENT(CrowdCluster)

namespace {
constexpr int most = 5;  // the most people in one group
// People flee from a point this many metres ahead of the monster, so they run past it and escape behind it.
constexpr float farAhead = 100;
constexpr float ownWay = 5;  // with a higher value, fleeing people run farther apart
// How quickly people turn to their group, and to the direction in which they run. A higher value is quicker.
constexpr float turningToCluster = 10, turningAlong = 20;
// How quickly people change their speed. With a much higher value, they would tremble.
constexpr float agility = 6;

Vector3 randomGroundOffset(float reach) {
  return {cosmeticRandom().between(-reach, reach), 0, cosmeticRandom().between(-reach, reach)};
}

void turnGradually(SceneObject& who, Vector3 way, float share) {
  way.y = 0;
  if (length(way) > 0.01f)
    who.setRotation(slerp(who.rotation(), Quaternion::looking(way), std::min(share, 1.f)));
}
}  // namespace

void CrowdCluster::created() {
  for (auto& model : m_people) preloadModel(model);
  m_ear = object().add<Collider>();
  m_ear->shape = ColliderShape::Sphere;
  m_ear->trigger = true;
  // People flee from the player's monsters, which are on the layer IgnoreCharacters.
  m_ear->hears = maskOf(Layer::IgnoreCharacters);
  m_ear->setEnabled(false);
}

void CrowdCluster::enabled() { on(m_ear->touched, &CrowdCluster::onTouched); }

void CrowdCluster::OnReveal() {
  if (!m_citizens.empty() || m_people.empty()) return;
  m_state = CrowdStates::StateIdle;
  m_velocity = minVelocity;
  m_home = object().position();
  for (int i = cosmeticRandom().whole(1, most + 1); i > 0; --i) {
    SceneObject& body = object().parent()->addChild("citizen", false);
    body.setPosition(m_home + randomGroundOffset(1));
    body.setRotation(Quaternion::euler({0, cosmeticRandom().between(0, 360), 0}));
    Model& model = body.add<Model>();
    model.file = m_people[size_t(cosmeticRandom().whole(0, int(m_people.size())))];
    model.shadow = false;
    m_usedModels.try_emplace(model.file, sharedModel(model.file));
    Animator& moves = body.add<Animator>();
    moves.graph = "Animations/Citizen";
    body.setActive(true);
    m_citizens.push_back({body, moves, randomGroundOffset(ownWay), {}});
  }
  m_ear->radius = alarm;
  m_ear->setEnabled(true);
}

void CrowdCluster::OnCull() {
  if (m_citizens.empty()) return;
  for (auto& citizen : m_citizens) {
    if (citizen.body) citizen.body->destroy();
  }
  m_citizens.clear();
  if (m_ear) m_ear->setEnabled(false);
  object().setPosition(m_home);
}

void CrowdCluster::onTouched(Ref<Collider> who) {
  if (who) runAwayFrom(who->object());
}

void CrowdCluster::runAwayFrom(Ref<SceneObject> intruder) {
  if (m_state != CrowdStates::StateRunning) {
    m_blend = 0;
    for (auto& citizen : m_citizens) {
      citizen.moves->set("RunSpeed", cosmeticRandom().between(0.9f, 1.2f));
      citizen.moves->setTrigger("Run");
    }
  }
  m_state = CrowdStates::StateRunning;
  m_fleesFrom = intruder->position() + intruder->forward() * farAhead;
}

Vector3 CrowdCluster::GetFlockCenter() const {
  Vector3 sum;
  for (auto& citizen : m_citizens) sum += citizen.body->position();
  return m_citizens.empty() ? object().position() : sum / float(m_citizens.size());
}

Vector3 CrowdCluster::GetFlockVelocity() const {
  Vector3 sum;
  for (auto& citizen : m_citizens) sum += citizen.velocity;
  return m_citizens.empty() ? sum : sum / float(m_citizens.size());
}

void CrowdCluster::update() {
  if (m_citizens.empty() || m_state == CrowdStates::StateIdle) return;
  const float time = float(clock().delta);
  stepFlight(time);
  const Vector3 centre = GetFlockCenter(), velocity = GetFlockVelocity();
  for (auto& citizen : m_citizens) stepCitizen(citizen, centre, velocity, time);
}

void CrowdCluster::stepFlight(float seconds) {
  m_blend = std::min(m_blend + seconds, 1.f);
  m_velocity = lerp(minVelocity, maxVelocity, m_blend);
  Vector3 away = object().position() - m_fleesFrom;
  away.y = 0;
  object().setPosition(object().position() + normalised(away) * (seconds * m_velocity));
}

void CrowdCluster::stepCitizen(Citizen& citizen, Vector3 centre, Vector3 flockVelocity, float time) {
  SceneObject& body = *citizen.body;
  const Vector3 toCentre = centre + citizen.offset - body.position();
  const Vector3 toCluster = object().position() - body.position();
  Vector3 wanted = toCentre + (flockVelocity - citizen.velocity) + toCluster * 2 +
                   normalised(randomGroundOffset(1)) * randomness;
  wanted.y = 0;
  wanted = wanted * (m_velocity / std::max(maxVelocity, length(wanted)));
  citizen.velocity = lerp(citizen.velocity, wanted, std::min(time * agility, 1.f));
  body.setPosition(body.position() + citizen.velocity * time);
  turnGradually(body, toCluster + citizen.offset, time * turningToCluster);
  // Slow people change their direction all the time. Turn them more slowly, so that they do not twitch.
  const float pace = std::min(length(citizen.velocity) / m_velocity, 1.f);
  turnGradually(body, citizen.velocity, time * turningAlong * pace);
}
}  // namespace PlayerView
