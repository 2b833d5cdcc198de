#include "screens/summons/jackpot_panel.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/economy/summons.h"
#include "player/game_state.h"
#include "player/monsters/zqt_gacha_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "ui/openings/summons.h"
#include "ui/widgets/words.h"

namespace PlayerView {
namespace ZQTGachaUtils = GameLogic::ZQTGachaUtils;

DEFINE_COMPONENT(GachaInfoPanel)

using GameLogic::player;

std::string_view jackpotBarTrigger(int lamps) {
  constexpr std::array looks{"GachaBarDefault", "GachaBar02", "GachaBar04",
                             "GachaBar06",      "GachaBar08", "GachaBar10"};
  return looks[size_t(std::clamp(lamps / 2, 0, int(looks.size()) - 1))];
}

void GachaInfoPanel::Initialise(bool fillsAndBurstsLamps, bool atOnce) {
  const int misses = player().progress.CumulativeHeroStats->GachasSinceLastJackpot;
  say(*m_jackpotInfoMainText,
      ZQTGachaUtils::CanSummonLegendaryDNA(player()) ? "STORE_JACKPOT_DNA_TITLE"
                                                     : "STORE_JACKPOT_MONSTER_TITLE",
      misses < data::MAX_SUMMONS_WITHOUT_JACKPOT ? JACKPOT_ODDS : 100);
  say(*m_jackpotInfoDescriptionText, "STORE_MONSTER_JACKPOT_DESC",
      ZQTGachaUtils::GetMultiGachaSummonAmount());
  const float target =
      std::clamp(float(misses) / PROGRESS_BAR_TICK_COUNT + MIN_PROGRESSBAR_VALUE, MIN_PROGRESSBAR_VALUE, 1.f);
  m_fill.kill();
  if (atOnce) m_progressBar->fill = target;
  start(m_moving, moveLampsTo(target, fillsAndBurstsLamps));
}

Routine<> GachaInfoPanel::moveLampsTo(float end, bool fillsAndBurstsFirst) {
  if (!fillsAndBurstsFirst) co_return co_await fillJackpotBarTo(end);
  m_postBurstValue = end;
  co_await fillJackpotBarTo(1);
  m_progressBarAnimator->setTrigger("GachaBarBurst");
}

Routine<> GachaInfoPanel::fillJackpotBarTo(float end) {
  const auto lamps = [](float fill) { return int(std::nearbyint(fill * PROGRESS_BAR_TICK_COUNT)); };
  m_progressBarAnimator->setTrigger(jackpotBarTrigger(lamps(end)));
  if (lamps(m_progressBar->fill) == lamps(end)) co_return;
  m_progressBarAnimator->setTrigger("GachaBarShake");
  m_fill = Sequence()
               .then(tweenPropertyTo(*m_progressBar, &Image::fill, end, PROGRESS_BAR_FILL_DURATION,
                                     Easing::Function::IN_QUAD))
               .start(object());
  co_await m_fill;
}

void GachaInfoPanel::_ResetGachaBar() {
  m_progressBar->fill = m_postBurstValue;
  start(m_moving, fillJackpotBarTo(m_postBurstValue));
}

void GachaInfoPanel::_ShowInformation() { openAbove(menus::SummonOdds{}); }
}  // namespace PlayerView
