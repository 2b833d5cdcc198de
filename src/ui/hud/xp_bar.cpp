#include "ui/hud/xp_bar.h"

#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/player/ranks.h"

namespace PlayerView {
DEFINE_COMPONENT(PlayerXpBar)

void PlayerXpBar::Set(int rank, float progress) {
  m_rank = rank;
  m_progress = progress;
  Level->text = std::to_string(rank);
  Bar->setNormalizedValue(progress);
}

void PlayerXpBar::initialize() {
  Set(GameLogic::player().progress.Rank,
      GameLogic::getNormalizedProgressTowardsNextLevel(GameLogic::player()));
}

void PlayerXpBar::update() {
  if (!GameLogic::activeRun() || keepsStill.on()) return;
  const float progress = GameLogic::getNormalizedProgressTowardsNextLevel(GameLogic::player());
  if (GameLogic::player().progress.Rank != m_rank) return initialize();
  if (progress == m_progress) return;
  m_progress = progress;
  Bar->animateToNormalizedValue(progress, {.duration = 0.3});
}
}  // namespace PlayerView
