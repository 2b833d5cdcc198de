#include "ui/ceremonies/rank_gain.h"

#include <cmath>

#include "data/enums/audio_source_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "player/profile/ranks.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RenownGainController)

using data::AudioSourceType, data::L;

Routine<> RenownGainController::Count(std::string reason, int rank, double experience, double gained) {
  using enum Easing::Function;
  constexpr double entrance = 0.4;
  m_skips = false;
  m_rewardReasonText->text = reason;
  m_gainedXPText->text = "+" + BigNumberFormatter::NumberToString(gained, 0) + " " + L("ITEM_PLAYER_XP");
  Confetti->setActive(false);
  const auto progressIn = [](int level, double xp) {
    const double needed = GameLogic::xpCostOfNextRank(level);
    return needed > 0 ? float(xp / needed) : 1;
  };
  const float start = progressIn(rank, experience);
  int endRank = rank;
  double rest = experience + gained;
  for (double needed; (needed = GameLogic::xpCostOfNextRank(endRank)) > 0 && rest >= needed; ++endRank)
    rest -= needed;
  show(rank, start);
  object().findHere<Animator>()->play("RenownXPGain");
  playSound(AudioSourceType::SfxUi_RewardRenownIncreased);
  const double enters = clock().unscaledTime + entrance;
  co_await until([this, enters] { return m_skips || clock().unscaledTime >= enters; });

  const double first = m_animationLength * (1 - start);
  double last = first;
  if (endRank > rank) {
    co_await fillBar(rank, 1, first, OUT_QUAD);
    celebrateNewRank();
    show(++rank, 0);
    if (rank == endRank) last = 0.25;
    // Each further bar fills faster than the one before it.
    for (double fills = 1; rank < endRank; fills -= 0.15) {
      co_await fillBar(rank, 1, fills, LINEAR);
      object().findHere<Animator>()->play("RenownLevelBarFullBurst");
      playSound(AudioSourceType::SfxUiRenown_Counter_End);
      show(++rank, 0);
    }
  }
  co_await fillBar(endRank, progressIn(endRank, rest), last, OUT_QUAD);
  playSound(AudioSourceType::SfxUiRenown_Counter_End);
}

// Moves the bar of this rank to the share `to`. Ends at once if the player skips the animation.
Routine<> RenownGainController::fillBar(int rank, float to, double seconds, Easing::Function ease) {
  const float from = Fill->fill;
  const double begin = clock().unscaledTime;
  while (!m_skips && clock().unscaledTime < begin + seconds) {
    if (Binder::AudioSystem)
      Binder::AudioSystem->playSfxIfNotAlreadyPlaying(AudioSourceType::SfxUiRenown_Counter_Loop);
    const auto passed = float((clock().unscaledTime - begin) / seconds);
    show(rank, std::lerp(from, to, Easing::Apply(passed, ease)));
    co_await nextFrame();
  }
  show(rank, to);
}

// Shows the rank, and which share of the experience for the next one the player has.
void RenownGainController::show(int rank, float share) {
  const double needed = GameLogic::xpCostOfNextRank(rank);
  m_monsterLevelText->text = std::to_string(rank);
  Fill->fill = share;
  Text->text = needed > 0 ? BigNumberFormatter::NumberToString(std::round(share * needed), 0) + "/" +
                                BigNumberFormatter::NumberToString(needed, 0)
                          : "";
}

void RenownGainController::celebrateNewRank() {
  m_rewardReasonText->text = L("CEREMONY_TITLE_LEVEL_UP");
  throwConfetti();
  object().findHere<Animator>()->play("RenownLevelUp");
  playSound(AudioSourceType::SfxUi_RewardRenownLevelUp);
}

// Shows falling confetti. It fades away, because otherwise it would cover the next prizes.
void RenownGainController::throwConfetti() {
  constexpr double seconds = 2.6;
  Confetti->setActive(true);
  Confetti->rect->aside = {};
  Confetti->rect->alpha = 1;
  m_confettiFalls = Sequence()
                        .then(slideToOffset(*Confetti, {0, -1100}, seconds, Easing::Function::IN_QUAD))
                        .with(fadeTo(*Confetti, 0, seconds, Easing::Function::IN_CUBIC))
                        .start(*Confetti);
}
}  // namespace PlayerView
