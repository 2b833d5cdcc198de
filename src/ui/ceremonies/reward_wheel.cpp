#include "ui/ceremonies/reward_wheel.h"

#include <algorithm>

#include "data/config/ui.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "player/commands/rewards.h"

namespace PlayerView {
DEFINE_COMPONENT(RewardWheelCeremonyMenu)
DEFINE_COMPONENT(RewardCarousel)

using enum Easing::Function;

// ---- The chest

Routine<> RewardWheelCeremonyMenu::onShow() {
  m_isOpen = false;
  dim();
  co_await showBanner();
  co_await showText(TitleText);
  co_await showRays();
  co_await seconds(0.45);
  co_await drop(ItemRoot);
  start(m_hint, tapToOpenTimerRoutine());
}

// Tells the player to tap the chest if he has not done so after a moment.
Routine<> RewardWheelCeremonyMenu::tapToOpenTimerRoutine() {
  co_await seconds(1.2);
  if (!m_isOpen) co_await showButton(TapToOpenText);
}

void RewardWheelCeremonyMenu::onChestOpenButtonClicked() {
  if (m_finalizing.running()) return;
  m_isOpen = true;
  ItemRoot->setLocalScale({1.1f, 1.1f, 1.1f});
  Sequence().then(scaleTo(*ItemRoot, 1, 0.3, OUT_BOUNCE)).start(*ItemRoot);
  start(m_finalizing, finalizationRoutine(true));
}

Routine<> RewardWheelCeremonyMenu::finalizationRoutine(bool grantsReward) {
  m_hint.stop();
  TapToOpenText->setLocalScale({});
  if (grantsReward) GameLogic::CmdConsumeReward(m_shown.reward);
  BackgroundOverlay->fadeToTransparent(0.3f);
  for (const auto& part : {RewardWheelRoot, TitleText, Ray1, Ray2, Banderoll})
    Sequence().then(scaleTo(*part, 0, 0.3, App::ConfigUi::MENU_EASING_OUT)).start(*part);
  co_await unscaledSeconds(1.2);
  co_await closeWhenOnTop();
}

void RewardWheelCeremonyMenu::onCleanup() {
  m_hint.stop();
  m_spinning.stop();
  m_finalizing.stop();
}

// ---- The wheel

void RewardWheelCeremonyMenu::onRewardWheelStopButtonClicked() { RewardWheelStopButton->setActive(false); }

Routine<> RewardWheelCeremonyMenu::rewardWheelSpinRoutine() {
  ItemRoot->setLocalScale({});
  for (const auto& part : {RewardWheelRoot, RewardWheelStopButton}) part->setLocalScale({1, 1, 1});
  RewardWheelStopButton->setActive(true);
  const auto& cells = RewardWheelCellRoot->children();
  m_pitch = sizeOf(*cells.front()).x;
  for (size_t i = 0; i < cells.size(); ++i) {
    // The cells stand to the right and to the left of the first one in turn.
    const float steps = float((i + 1) / 2);
    cells[i]->rect->aside = {(i % 2 == 1 ? steps : -steps) * m_pitch, 0};
  }
  m_velocity = speed;
  m_deceleration = 0;
  while (m_velocity > 0) {
    co_await nextFrame();
    const float passed = float(clock().unscaledDelta);
    if (!RewardWheelStopButton->isSwitchedOn() && m_deceleration == 0) chooseCell();
    m_velocity = std::max(0.f, m_velocity - m_deceleration * passed);
    moveCells(m_velocity * passed);
  }
  start(m_finalizing, finalizationRoutine(false));
}

// Brakes so that the first cell that is still hidden on the right stops in the middle.
void RewardWheelCeremonyMenu::chooseCell() {
  const auto& cells = RewardWheelCellRoot->children();
  const float edge = (sizeOf(*RewardWheelCellRoot).x + m_pitch) / 2;
  const auto hidden = std::ranges::find_if(cells, [edge](auto& cell) { return cell->rect->aside.x >= edge; });
  if (hidden != cells.end()) m_deceleration = speed * speed / (2 * (*hidden)->rect->aside.x);
}

// Moves all cells to the left. A cell that leaves the wheel there comes back on the right.
void RewardWheelCeremonyMenu::moveCells(float distance) {
  const auto& cells = RewardWheelCellRoot->children();
  const float edge = (sizeOf(*RewardWheelCellRoot).x + m_pitch) / 2;
  for (auto& cell : cells) {
    cell->rect->aside.x -= distance;
    if (cell->rect->aside.x < -edge) cell->rect->aside.x += m_pitch * float(cells.size());
  }
}

// ---- The row of prizes that the player could win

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
