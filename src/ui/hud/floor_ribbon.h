#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/smart_text.h"
#include "engine/system/token.h"
#include "player/characters/fighter.h"
#include "ui/widgets/progress_bar.h"

namespace PlayerView {
// Shows the progress of the run, such as the districts and the boss's health, and the buttons that start or
// end a boss fight.
class FloorProgressionRibbon : public Component {
 public:
  // The previous, present and next district, and the one after that, which slides in when the ribbon moves.
  Ref<SceneObject> Before, Now, Next, After;
  Ref<SceneObject> TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot;
  Ref<SmartText> TimerButtonText, BossBarTitle, m_berserkDurationTimerText;
  Ref<AnimatedProgressBar> TimerProgressBar, BossBar;
  Ref<Image> CallFace, AutoSummonBossesToggle, m_berserkTimerBar;
  Ref<SceneObject> m_forfeitButton, m_berserkTimerBarToggle;
  // The tint of a boss's portrait while the boss does not fight.
  Colour m_darkenedColour{0.5f, 0.5f, 0.5f};
  FIELDS(Before, Now, Next, After, TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot,
         TimerButtonText, BossBarTitle, m_berserkDurationTimerText, TimerProgressBar, BossBar, CallFace,
         AutoSummonBossesToggle, m_berserkTimerBar, m_forfeitButton, m_berserkTimerBarToggle,
         m_darkenedColour)

  // If true, the button "Call the boss!" is hidden. Nothing sets this yet.
  bool BossSummoningLocked = false;

  // Shows this district as the present one. `floor` is 0 for the first district.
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

  void Init();  // fills the icons of the districts
  void fillFloorIcon(SceneObject& icon, int floor);
  void Refresh();
  void InitialiseBossBar();
  void refreshTimerProgressBar();
  void RefreshBossBar();
  void refreshFrenzyTimer();

  int m_floor = -1;
  int m_districtOfBossBar = -1;  // the district whose boss was last shown on BossBar
  float m_counterShown = -1, m_bossShown = -1;
  Token m_backKey;
  COMPONENT(FloorProgressionRibbon)
};

// Returns the share of the required defenders that have fallen. After the first defender, it is at least 0.1.
float killProgressToBoss(int remaining, int required);
}  // namespace PlayerView
