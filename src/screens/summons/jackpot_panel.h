#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace PlayerView {
// Ten lamps that show how near the next jackpot is, with its chance. A tap shows all chances.
class GachaInfoPanel : public Component {
 public:
  // The chance of a jackpot in percent, unless the next summon is sure to bring one.
  static constexpr int JACKPOT_ODDS = 11;
  static constexpr int PROGRESS_BAR_TICK_COUNT = 10;
  // Share of the bar that is always filled, so that at least one lamp is lit.
  static constexpr float MIN_PROGRESSBAR_VALUE = 0.0975f;
  static constexpr double PROGRESS_BAR_FILL_DURATION = 0.5;
  Ref<SmartText> m_jackpotInfoMainText, m_jackpotInfoDescriptionText;
  Ref<Image> m_progressBar;
  Ref<Animator> m_progressBarAnimator;
  FIELDS(m_jackpotInfoMainText, m_jackpotInfoDescriptionText, m_progressBar, m_progressBarAnimator)

  // Updates the texts and the lamps. `fillsAndBurstsLamps`: first lights all lamps and lets them burst.
  // `atOnce`: changes the lamps without an animation.
  void Initialise(bool fillsAndBurstsLamps, bool atOnce);
  // Called by the animation in which all ten lamps burst. Then the lamps show again how near the next jackpot
  // is.
  void _ResetGachaBar();
  void _ShowInformation();

 private:
  Routine<> moveLampsTo(float end, bool fillsAndBurstsFirst);
  Routine<> fillJackpotBarTo(float end);

  float m_postBurstValue = MIN_PROGRESSBAR_VALUE;
  RoutineHandle m_moving;
  Tween m_fill;
  CALLS(_ResetGachaBar, _ShowInformation)
  COMPONENT(GachaInfoPanel)
};

// Returns the animation trigger for 0 to 10 lit lamps. An odd number gets that of the even number below it.
std::string_view jackpotBarTrigger(int lamps);
}  // namespace PlayerView
