#include "engine/picture/particles/particle_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DEFINE_COMPONENT(ParticleSystem)

namespace {
constexpr double longestStep = 0.05;
constexpr float wholeTurn = 2 * std::numbers::pi_v<float>;

// Returns the value at this share of a particle's life; 1 if `values` is empty. The values are spread evenly
// over the life.
template <class T>
T along(const std::vector<T>& values, float share) {
  if (values.empty()) return T{1};
  const float place = std::clamp(share, 0.0f, 1.0f) * float(values.size() - 1);
  const size_t from = size_t(place), to = std::min(from + 1, values.size() - 1);
  return values[from] + (values[to] - values[from]) * (place - float(from));
}
}  // namespace

std::string ParticleSystem::particleModel() const { return shower.model(); }
float ParticleSystem::sizeOf(const Particle& p) const {
  return p.size * along(shower.grow, p.age / p.life) * p.colour.a;
}
Colour ParticleSystem::colourOf(const Particle& p) const {
  return p.colour * along(shower.fade, p.age / p.life);
}

float ParticleSystem::opacityOf(const Particle& p) const {
  const float age = p.age / p.life;
  return (1 - age * age * age) * colourOf(p).a;
}

// Returns a random number from 0 to 1. Does not use gameRandom(): effects must not change the game's random
// numbers.
float ParticleSystem::randomShare() {
  m_random = m_random * 1664525 + 1013904223;
  return float(m_random >> 8) / float(1 << 24);
}

// Returns a random direction that is at most `spread` degrees away from `way`. Each such direction is equally
// likely.
Vector3 ParticleSystem::randomDirection(Vector3 way, float spread) {
  const float ahead = std::lerp(std::cos(spread * wholeTurn / 360), 1.0f, randomShare()),
              around = randomShare() * wholeTurn;
  const float aside = std::sqrt(std::max(1 - ahead * ahead, 0.0f));
  return Quaternion::looking(way) * Vector3{aside * std::cos(around), aside * std::sin(around), ahead};
}

void ParticleSystem::enabled() {
  Listed::enabled();
  if (begins) play();
}

void ParticleSystem::play() {
  m_playing = true;
  m_time = -shower.after;
  m_owed = 0;
}

void ParticleSystem::stop() { m_playing = false; }
void ParticleSystem::clear() { particles.clear(); }

void ParticleSystem::update() {
  if (alive()) advance(deltaOf(clock(), runsOn));
}

void ParticleSystem::advance(double seconds, bool restart) {
  if (restart) {
    clear();
    play();
  }
  for (; seconds > longestStep; seconds -= longestStep) step(longestStep);
  step(seconds);
}

void ParticleSystem::step(double seconds) {
  const float t = float(seconds);
  for (Particle& p : particles) {
    p.age += t;
    p.velocity.y -= shower.gravity * t;
    p.velocity *= std::max(1 - shower.drag * t, 0.0f);
    p.position += p.velocity * t;
    p.turn += p.spin * t;
    if (shower.bounce > 0) bounceOffGround(p);
  }
  std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
  if (m_playing) advanceEmission(seconds);
}

// Makes the particle hop and roll when it hits the ground, which is at height 0, until it lies still.
void ParticleSystem::bounceOffGround(Particle& p) const {
  const float ground = p.size / 2;
  if (p.position.y > ground || p.velocity.y > 0) return;
  constexpr float slowest = 1.2f, rolls = 0.55f;
  const bool lies = -p.velocity.y < slowest;
  p.position.y = ground;
  p.velocity = {p.velocity.x * rolls, lies ? 0 : -p.velocity.y * shower.bounce, p.velocity.z * rolls};
  p.spin *= lies ? 0 : rolls;
}

void ParticleSystem::advanceEmission(double seconds) {
  const double before = m_time;
  m_time += seconds;
  if (m_time < 0) return;
  const bool endless = loops && shower.lasts <= 0;
  const double until = endless ? m_time : std::min(m_time, double(shower.lasts));
  if (emits) {
    for (int i = 0; before <= 0 && i < shower.burst; ++i) emitParticle(0);
    m_owed += shower.rate * std::max(until - std::max(before, 0.0), 0.0);
    for (; m_owed > 0.9999; --m_owed) emitParticle(std::max(m_owed - 1, 0.0) / shower.rate);
  }
  if (endless || m_time < shower.lasts) return;
  m_playing = loops;
  m_time = 0;
}

void ParticleSystem::emitParticle(double age) {
  if (particles.size() >= size_t(std::max(most, 0))) return;
  const Shower& s = shower;
  Particle p;
  p.life = std::max(s.life.at(randomShare()), 0.001f);
  p.size = s.size.at(randomShare());
  p.spin = s.spin.at(randomShare()) * (randomShare() < 0.5f ? -1 : 1);
  if (!s.colour.empty())
    p.colour = s.colour[std::min(size_t(randomShare() * float(s.colour.size())), s.colour.size() - 1)];
  if (s.look == ParticleLook::tumbling) {
    if (p.spin != 0)
      p.axis = randomDirection({0, 1, 0}, 180);
    else if (!s.isSingle())  // a single one faces where the effect faces
      p.turn = 360 * randomShare();
  }

  Vector3 beside = randomDirection({0, 1, 0}, 180) * (s.within * std::cbrt(randomShare()));
  if (s.flat) beside = normalised(Vector3{beside.x, 0, beside.z}) * (s.within * std::sqrt(randomShare()));
  p.position = s.from + beside;
  p.velocity = randomDirection(s.out ? normalised(beside) : s.way, s.spread) * s.speed.at(randomShare());
  if (!s.follow) {
    const Placement& place = object().world();
    p.position = place.toParent(p.position);
    p.velocity = place.rotation * (place.scale * p.velocity);
    p.rotation = place.rotation;
    p.size *= place.scale.x;
  }
  p.position += p.velocity * float(age);
  p.age = float(age);
  particles.push_back(p);
}
