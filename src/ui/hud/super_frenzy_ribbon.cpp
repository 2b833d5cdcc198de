#include "ui/hud/super_frenzy_ribbon.h"

#include <cmath>

#include "engine/screens/rect.h"
#include "player/binder.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "ui/hud/hud_art.h"

namespace PlayerView {
DEFINE_COMPONENT(SuperFrenzyFloorProgressionRibbon)

void SuperFrenzyFloorProgressionRibbon::created() {
  size_t i = 0;
  for (auto& stop : {Last, Past, Present, Future}) m_places[i++] = anchoredPosition(*stop).x;
}

void SuperFrenzyFloorProgressionRibbon::setFloor(int floor, bool instant) {
  m_visualizedFloorTarget = float(floor);
  if (!instant) return;
  m_visualizedFloor = float(floor);
  m_filledFor = -1;
}

void SuperFrenzyFloorProgressionRibbon::fillStop(SceneObject& stop, int floor) {
  stop.setActive(floor > 0);
  if (floor <= 0) return;
  const Sprite boss =
      portraitOfBoss(GameLogic::DistrictUtils::getBossIdForDistrict(GameLogic::player(), floor));
  stop.child("Icon")->setActive(!boss.empty());
  stop.child("Icon")->findHere<Image>()->sprite = boss;
  stop.child("Text")->findHere<SmartText>()->text = boss.empty() ? std::to_string(floor) : "";
}

void SuperFrenzyFloorProgressionRibbon::update() {
  if (!GameLogic::Binder::GameState.Player) return;
  const float rest = m_visualizedFloorTarget - m_visualizedFloor;
  m_visualizedFloor = std::abs(rest) < 0.01f
                          ? m_visualizedFloorTarget
                          : m_visualizedFloor + rest * std::min(float(clock().delta) * 5, 1.f);
  const int next = int(std::ceil(m_visualizedFloor));
  const std::array stops{Last, Past, Present, Future};
  if (std::exchange(m_filledFor, next) != next) {
    for (int i = 0; i < 4; ++i) fillStop(*stops[size_t(i)], next - 2 + i);
  }
  // The scale of a district at each place in the ribbon, from the left edge to the right edge.
  constexpr std::array sizes{0.f, 0.85f, 1.f, 0.85f, 0.f};
  const float done = 1 - (float(next) - m_visualizedFloor);
  for (size_t i = 0; i < stops.size(); ++i) {
    const float from = i < 3 ? m_places[i + 1] : m_places[i];
    stops[i]->rect->aside = {std::lerp(from, m_places[i], done) - m_places[i], 0};
    stops[i]->setLocalScale(Vector3{1, 1, 1} * std::lerp(sizes[i + 1], sizes[i], done));
  }
}
}  // namespace PlayerView
