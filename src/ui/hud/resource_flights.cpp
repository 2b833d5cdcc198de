#include "ui/hud/resource_flights.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

#include "core/numbers/math_util.h"
#include "core/pools/spawn_pool.h"
#include "data/config/app.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/system/random.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace PlayerView {
DEFINE_COMPONENT(ResourceGainVisualizer)

// Returns how far a path bends away from the straight line `way`. Many images spread, a single one flies
// almost straight.
static Vector2 randomOffset(int count, Vector2 way) {
  Random& random = cosmeticRandom();
  const float farthest =
      count > 1 ? random.between(100, 600) + 4 * float(count) : random.between(30, 50) + 2 * float(count);
  const float length = random.between(-farthest, farthest);
  const float x = way.x == 0 && way.y == 0 ? 0 : -way.y / std::hypot(way.x, way.y) * length;
  return {x, random.between(-std::abs(x), std::abs(x))};
}

void ResourceGainVisualizer::animate(ResourceFlight flight) {
  Active active{.flight = std::move(flight)};
  ResourceFlight& f = active.flight;
  const bool savesPower = GameLogic::Binder::GameState.Player && GameLogic::player().squad.BerserkActive &&
                          App::ConfigDevice::DeviceQuality() != App::DeviceQualityType::High;
  f.count = std::clamp(
      f.count, 0,
      savesPower ? MAX_SPRITES_PER_ANIMATION_OBJECT_PERFORMANCE_MODE : MAX_SPRITES_PER_ANIMATION_OBJECT);
  if (f.count == 0 || f.sprites.empty() || !object().active()) {
    if (f.whenLanded) f.whenLanded({f.count, f.count, f.amount});
    return;
  }
  active.chunks = MathUtil::DistributeValuesIntoChunksDouble(f.amount, f.count);
  SpawnPool& pool = *SpawnPool::Instance(scene());
  const auto canvas = object().findHereOrAbove<Canvas>();
  const Vector3 way = canvas ? canvas->fromViewport(f.to) - canvas->fromViewport(f.from) : Vector3();
  for (int i = 0; i < f.count; ++i) {
    SceneObject& sprite = pool.Spawn("Prefabs/ResourceGainImage", object());
    Image& image = *sprite.findHere<Image>();
    image.sprite = f.sprites[size_t(cosmeticRandom().whole(0, int(f.sprites.size())))];
    image.colour = f.colour;
    if (f.count > 1) sprite.setLocalRotation(Quaternion::euler({0, 0, cosmeticRandom().between(-10, 10)}));
    active.flying.push_back({sprite, randomOffset(f.count, {way.x, way.y}),
                             cosmeticRandom().between(f.durationMin, f.durationMax), -f.delay});
    place(active, active.flying.back());
  }
  m_flights.push_back(std::move(active));
}

void ResourceGainVisualizer::emptyAllActiveAnimationResourceChunks() {
  for (auto& active : m_flights) std::ranges::fill(active.chunks, 0);
}

void ResourceGainVisualizer::place(const Active& active, const Flying& one) {
  const auto canvas = object().findHereOrAbove<Canvas>();
  if (!canvas || !one.sprite) return;
  if (one.elapsed < 0) return one.sprite->setLocalScale({0, 0, 0});
  const float share = std::min(one.elapsed / one.lifetime, 1.f), eased = share * share * share;
  const float bow = std::sin(std::numbers::pi_v<float> * share);
  const Vector3 straight = canvas->fromViewport(lerp(active.flight.from, active.flight.to, eased));
  one.sprite->setPosition(straight + Vector3{one.OffsetScreen.x * bow, one.OffsetScreen.y * bow, 0});
  one.sprite->setLocalScale(Vector3{1, 1, 1} * std::lerp(0.2f, 0.55f, eased));
}

void ResourceGainVisualizer::update() {
  const auto seconds = static_cast<float>(clock().unscaledDelta);
  for (size_t i = m_flights.size(); i-- > 0;) {
    // Move the flight out of the list: `whenLanded` may start another one, which changes the list.
    Active active = std::move(m_flights[i]);
    move(active, seconds);
    if (i < m_flights.size()) m_flights[i] = std::move(active);
  }
  std::erase_if(m_flights, [](const Active& active) { return active.flying.empty(); });
}

void ResourceGainVisualizer::move(Active& active, float seconds) {
  ResourceFlight::Landing landing{.all = active.flight.count};
  std::erase_if(active.flying, [&](Flying& one) {
    one.elapsed += seconds;
    place(active, one);
    if (one.elapsed <= one.lifetime) return false;
    if (one.sprite) SpawnPool::Instance(scene())->Despawn(*one.sprite);
    ++landing.landed;
    landing.amount += active.chunks.front();
    active.chunks.erase(active.chunks.begin());
    return true;
  });
  if (landing.landed > 0 && active.flight.whenLanded) active.flight.whenLanded(landing);
}

void ResourceGainVisualizer::disabled() {
  for (auto& active : std::exchange(m_flights, {})) {
    for (auto& one : active.flying) {
      if (one.sprite && SpawnPool::Exists()) SpawnPool::Instance(scene())->Despawn(*one.sprite);
    }
    const double rest = std::accumulate(active.chunks.begin(), active.chunks.end(), 0.0);
    if (active.flight.whenLanded)
      active.flight.whenLanded({int(active.flying.size()), active.flight.count, rest});
  }
}
}  // namespace PlayerView
