#include "ui/ceremonies/rank_gain.h"

#include <algorithm>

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
  constexpr double entrance = 0.4, secondsPerBar = 0.6, longest = 1.5;
  m_skips = false;
  m_rewardReasonText->text = reason;
  m_gainedXPText->text = "+" + BigNumberFormatter::NumberToString(gained, 0) + " " + L("ITEM_PLAYER_XP");
  m_rank = rank;
  Confetti->setActive(false);
  show(rank, experience);
  object().findHere<Animator>()->play("RenownXPGain");
  playSound(AudioSourceType::SfxUi_RewardRenownIncreased);
  const double enters = clock().unscaledTime + entrance;
  co_await until([this, enters] { return m_skips || clock().unscaledTime >= enters; });

  const double bars = gained / std::max(1.0, GameLogic::xpCostOfNextRank(rank));
  const double seconds = std::clamp(bars * secondsPerBar, 0.3, longest);
  const double begin = clock().unscaledTime;
  for (double share = 0; share < 1;) {
    co_await nextFrame();
    if (Binder::AudioSystem)
      Binder::AudioSystem->playSfxIfNotAlreadyPlaying(AudioSourceType::SfxUiRenown_Counter_Loop);
    share = m_skips ? 1 : std::min(1.0, (clock().unscaledTime - begin) / seconds);
    show(rank, experience + gained * share);
  }
  if (m_rank > rank)
    celebrateNewRank();
  else
    playSound(AudioSourceType::SfxUiRenown_Counter_End);
}

// Shows `rank`, or a higher rank if `experience` is enough for it. `experience` counts from the start of
// `rank`.
void RenownGainController::show(int rank, double experience) {
  double needed = GameLogic::xpCostOfNextRank(rank);
  for (; needed > 0 && experience >= needed; needed = GameLogic::xpCostOfNextRank(rank)) {
    experience -= needed;
    ++rank;
  }
  m_monsterLevelText->text = std::to_string(rank);
  Fill->fill = needed > 0 ? float(experience / needed) : 1;
  Text->text = needed > 0 ? BigNumberFormatter::NumberToString(std::floor(experience), 0) + "/" +
                                BigNumberFormatter::NumberToString(needed, 0)
                          : "";
  m_rank = rank;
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
