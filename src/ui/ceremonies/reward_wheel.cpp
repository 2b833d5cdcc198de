#include "ui/ceremonies/reward_wheel.h"

#include <cmath>

#include "data/enums/audio_source_type.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "ui/widgets/prizes.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(RewardWheelCeremonyMenu)
DEFINE_COMPONENT(RewardCarousel)

void RewardWheelCeremonyMenu::onPreShow() {
  const auto& cells = RewardWheelCellRoot->children();
  std::vector<RewardVisualInformation> prizes;
  for (size_t i = 0; i < cells.size() && !m_shown.rewards.empty(); ++i) {
    const auto one = CreateVisualInformationList(m_shown.rewards[i % m_shown.rewards.size()]);
    if (!one.empty()) prizes.push_back(one.front());
  }
  showPrizes(*RewardWheelCellRoot, prizes);
  m_pitch = sizeOf(*cells.front()).x + 30;
  m_way = 0;
  m_velocity = speed;
  m_deceleration = 0;
  m_closes = 0;
  RewardWheelStopButton->setActive(true);
  placeCells();
}

float RewardWheelCeremonyMenu::xFromMiddle(size_t cell) const {
  const float all = m_pitch * float(RewardWheelCellRoot->children().size());
  const float x = std::fmod(float(cell) * m_pitch - m_way, all);
  return (x < 0 ? x + all : x) - all / 2;
}

void RewardWheelCeremonyMenu::placeCells() {
  const auto& cells = RewardWheelCellRoot->children();
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->rect->aside = {xFromMiddle(i), 0};
}

// Brakes so that the next prize that comes into view stops in the middle.
void RewardWheelCeremonyMenu::onRewardWheelStopButtonClicked() {
  if (m_deceleration > 0) return;
  const float edge = sizeOf(*RewardWheelCellRoot).x / 2;
  float distance = 0;
  for (size_t i = 0; i < RewardWheelCellRoot->children().size(); ++i) {
    const float x = xFromMiddle(i);
    if (x < edge || (distance > 0 && x > distance)) continue;
    distance = x;
    m_chosen = i;
  }
  // The wheel stops at the next prize that comes into view. If there is none at the moment, ignore the tap.
  if (distance <= 0) return;
  m_deceleration = speed * speed / (2 * distance);
  RewardWheelStopButton->setActive(false);
}

void RewardWheelCeremonyMenu::update() {
  const float seconds = float(clock().unscaledDelta);
  if (m_velocity > 0) {
    m_velocity = std::max(0.f, m_velocity - m_deceleration * seconds);
    m_way += m_velocity * seconds;
    if (m_velocity == 0) {
      m_way += xFromMiddle(m_chosen);
      *m_shown.stoppedAt = int(m_chosen % std::max<size_t>(1, m_shown.rewards.size()));
      m_closes = clock().unscaledTime + 1.2;
      playSound(data::AudioSourceType::SfxUi_RewardSlam);
    }
    return placeCells();
  }
  if (m_closes > 0 && clock().unscaledTime >= m_closes) _Close();
}

Routine<> RewardCarousel::enlargeCellsInTurnForever() {
  const auto& cells = object().children();
  for (size_t front = 0;; front = (front + 1) % cells.size()) {
    for (size_t i = 0; i < cells.size(); ++i) {
      const bool isFront = i == front;
      Sequence()
          .then(scaleTo(*cells[i], isFront ? 1.1f : 0.85f, REVOLVE_ANIMATION_DURATION,
                        Easing::Function::SMOOTHSTEP))
          .with(fadeTo(*cells[i], isFront ? 1 : DIMMED_ALPHA, REVOLVE_ANIMATION_DURATION))
          .start(object());
    }
    co_await unscaledSeconds(PAUSE_BETWEEN_SHIFTS_SECONDS + REVOLVE_ANIMATION_DURATION);
  }
}
}  // namespace PlayerView
