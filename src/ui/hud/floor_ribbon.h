#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"
#include "player/characters/fighter.h"
#include "ui/widgets/progress_bar.h"

namespace GameLogic {
struct DealtDamage;
}

namespace PlayerView {
// Shows the progress of the run, such as the districts and the boss's health, and the buttons that start or
// end a boss fight.
class FloorProgressionRibbon : public Component {
 public:
  // The previous, present and next district, and the one after that, which slides in when the ribbon moves.
  Ref<SceneObject> Before, Now, Next, After;
  Ref<SceneObject> TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot;
  Ref<SmartText> Number, TimerButtonText, BossBarTitle, m_berserkDurationTimerText, AutoSummonBossesText;
  Ref<AnimatedProgressBar> TimerProgressBar, BossBar;
  Ref<Image> CallFace, BossFace, AutoSummonBossesToggle, m_berserkTimerBar;
  Ref<SceneObject> m_forfeitButton, m_berserkTimerBarToggle;
  // The tint of a boss's portrait while the boss does not fight.
  Colour m_darkenedColour{0.78f, 0.76f, 0.86f};
  FIELDS(Before, Now, Next, After, TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot,
         Number, TimerButtonText, BossBarTitle, m_berserkDurationTimerText, TimerProgressBar, BossBar,
         AutoSummonBossesText, CallFace, BossFace, AutoSummonBossesToggle, m_berserkTimerBar, m_forfeitButton,
         m_berserkTimerBarToggle, m_darkenedColour)

  // If true, the button "Call the boss!" is hidden. Nothing sets this yet.
  bool BossSummoningLocked = false;

  // Shows this district, counted from 0. If the camera still shows a defeated boss, the ribbon changes only
  // afterwards.
  void Initialise(int floor);
  void _OnDistrictProgressionFinished();
  void _BossBrawl();
  void OnForfeit();
  void _AutoSummonBossesAuxButtonClicked();
  CALLS(_OnDistrictProgressionFinished, _BossBrawl, OnForfeit, _AutoSummonBossesAuxButtonClicked)

 private:
  void enabled() override;
  void disabled() override { m_backKey = {}; }
  void update() override;

  void fillStops();
  void fillStop(SceneObject& stop, int floor);
  void showOrHideBossParts();
  void shrinkBossCallIfDue();
  void showAutoSummonSetting();
  void refreshEnemyCounter();
  void showBoss();
  void refreshFrenzyTimer();

  int m_floor = -1;
  // Start of the delay after which the button "Call the boss!" shrinks, in Clock::unscaledTime. Below 0: no
  // delay is running.
  double m_callCame = -1;
  int m_districtOfBossBar = -1;       // the district whose boss was last shown on BossBar
  bool m_bossesComeUncalled = false;  // whether the switch for AutoSummonBosses was last shown as on
  Tween m_saying;
  float m_counterShown = -1, m_bossShown = -1;
  float m_bossBarSlide = 0;  // how far the health bar has left the screen after the boss's defeat, 0 to 1
  Token m_backKey;
  COMPONENT(FloorProgressionRibbon)
};

// Returns the share of the required defenders that have fallen. After the first defender, it is at least 0.1.
float killProgressToBoss(int remaining, int required);
}  // namespace PlayerView
