#include "engine/picture/particles/particle_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr double longestStep = 0.05;

// A value over a life, given at even distances.
float along(const std::vector<float>& values, float share) {
  if (values.empty()) return 1;
  const float place = std::clamp(share, 0.0f, 1.0f) * float(values.size() - 1);
  const size_t from = size_t(place), to = std::min(from + 1, values.size() - 1);
  return std::lerp(values[from], values[to], place - float(from));
}
}  // namespace

float ParticleSystem::sizeOf(const Particle& p) const { return p.size * along(grow, p.age / p.life); }
float ParticleSystem::opacityOf(const Particle& p) const { return p.colour.a * along(fade, p.age / p.life); }

// Of its own, so that an effect more or less changes nothing else.
float ParticleSystem::chance() {
  m_random = m_random * 1664525 + 1013904223;
  return float(m_random >> 8) / float(1 << 24);
}

void ParticleSystem::enabled() {
  Listed::enabled();
  if (begins) play();
}

void ParticleSystem::play() {
  m_playing = true;
  m_time = -delay;
  m_owed = 0;
}

void ParticleSystem::stop() { m_playing = false; }
void ParticleSystem::clear() { particles.clear(); }

void ParticleSystem::update() {
  if (alive()) advance(realTime ? clock().unscaledDelta : clock().delta);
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
    p.velocity.y -= gravity * t;
    p.velocity *= std::max(1 - drag * t, 0.0f);
    p.position += p.velocity * t;
    p.turn += p.spin * t;
  }
  std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
  if (m_playing) emit(seconds);
}

void ParticleSystem::emit(double seconds) {
  const double before = m_time;
  m_time += seconds;
  if (m_time < 0) return;
  const bool starts = before <= 0;
  const double until = std::min(m_time, double(duration));
  if (emits) {
    if (starts) {
      for (int i = 0; i < burst; ++i) addOne(0);
    }
    m_owed += rate * std::max(until - std::max(before, 0.0), 0.0);
    for (; m_owed > 0.9999; --m_owed) addOne(std::max(m_owed - 1, 0.0) / rate);
  }
  if (m_time < duration) return;
  m_playing = loops;
  m_time = 0;
}

void ParticleSystem::addOne(double age) {
  if (particles.size() >= size_t(std::max(most, 0))) return;
  Particle p;
  p.life = std::max(life.at(chance()), 0.001f);
  p.size = size.at(chance());
  p.turn = turn.at(chance());
  p.spin = spin.at(chance());
  p.colour = colour;
  p.position = area * Vector3{chance() - 0.5f, chance() - 0.5f, chance() - 0.5f};
  // Even over the cap of a ball that the spread cuts out.
  const float ahead = std::lerp(std::cos(spread * std::numbers::pi_v<float> / 180), 1.0f, chance());
  const float around = chance() * 2 * std::numbers::pi_v<float>,
              aside = std::sqrt(std::max(1 - ahead * ahead, 0.0f));
  p.velocity = Vector3{aside * std::cos(around), aside * std::sin(around), ahead} * speed.at(chance());
  if (!attached) {
    const Placement& place = object().world();
    p.position = place.toOutside(p.position);
    p.velocity = place.rotation * (place.scale * p.velocity);
    p.size *= place.scale.x;
  }
  p.position += p.velocity * float(age);
  p.age = float(age);
  particles.push_back(p);
}
