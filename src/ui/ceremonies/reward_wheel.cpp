#include "ui/ceremonies/reward_wheel.h"

#include <algorithm>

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
  for (size_t i = 0; i < cells.size(); ++i) {
    // The cells stand to the right and to the left of the first one in turn.
    const float steps = float((i + 1) / 2);
    cells[i]->rect->aside = {(i % 2 == 1 ? steps : -steps) * m_pitch, 0};
  }
  m_velocity = speed;
  m_deceleration = 0;
  m_chosen = {};
  m_closes = 0;
  RewardWheelStopButton->setActive(true);
}

void RewardWheelCeremonyMenu::onRewardWheelStopButtonClicked() { RewardWheelStopButton->setActive(false); }

// Brakes so that the first cell that is still hidden on the right stops in the middle.
void RewardWheelCeremonyMenu::chooseCell() {
  const auto& cells = RewardWheelCellRoot->children();
  const float edge = (sizeOf(*RewardWheelCellRoot).x + sizeOf(*cells.front()).x) / 2;
  const auto hidden = std::ranges::find_if(cells, [edge](auto& cell) { return cell->rect->aside.x >= edge; });
  if (hidden == cells.end()) return;
  m_chosen = **hidden;
  m_deceleration = speed * speed / (2 * m_chosen->rect->aside.x);
}

// Moves all cells to the left. A cell that leaves the wheel there comes back on the right.
void RewardWheelCeremonyMenu::moveCells(float distance) {
  const auto& cells = RewardWheelCellRoot->children();
  const float edge = (sizeOf(*RewardWheelCellRoot).x + sizeOf(*cells.front()).x) / 2;
  for (auto& cell : cells) cell->rect->aside.x -= distance;
  for (auto& cell : cells) {
    if (cell->rect->aside.x < -edge) cell->rect->aside.x += m_pitch * float(cells.size());
  }
}

void RewardWheelCeremonyMenu::update() {
  if (m_velocity > 0) {
    if (!RewardWheelStopButton->isSwitchedOn() && !m_chosen) chooseCell();
    const float seconds = float(clock().unscaledDelta);
    m_velocity = std::max(0.f, m_velocity - m_deceleration * seconds);
    moveCells(m_velocity * seconds);
    if (m_velocity == 0) showPrizeInMiddle();
  } else if (m_closes > 0 && clock().unscaledTime >= m_closes) {
    _Close();
  }
}

void RewardWheelCeremonyMenu::showPrizeInMiddle() {
  moveCells(m_chosen->rect->aside.x);
  *m_shown.stoppedAt = int(m_chosen->siblingIndex() % std::max<size_t>(1, m_shown.rewards.size()));
  m_closes = clock().unscaledTime + 1.2;
  playSound(data::AudioSourceType::SfxUi_RewardSlam);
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
