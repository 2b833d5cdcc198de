#pragma once
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/screens/controls.h"
#include "engine/screens/text.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"
#include "ui/widgets/progress_bar.h"

namespace GameLogic {
struct DealtDamage;
}

namespace PlayerView {
// Where the run stands: the districts around this one, how many defenders must fall, the call of the boss,
// and his life while he fights.
class FloorProgressionRibbon : public Component {
 public:
  Ref<SceneObject> Before, Now, Next, After;  // stops on the way; the last one slides in
  Ref<SceneObject> TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot;
  Ref<Text> District, TimerButtonText, BossBarTitle, m_berserkDurationTimerText, AutoSummonBossesText;
  Ref<AnimatedProgressBar> TimerProgressBar, BossBar;
  Ref<Image> CallFace, BossFace, AutoSummonBossesToggle, m_berserkTimerBar;
  Ref<SceneObject> m_forfeitButton, m_berserkTimerBarToggle;
  Colour m_darkenedColour{0.54f, 0.52f, 0.64f};  // of a boss who does not fight now
  FIELDS(Before, Now, Next, After, TimerButtonRoot, ChallengeButtonRoot, BossBarRoot, AutoSummonBossesRoot,
         District, TimerButtonText, BossBarTitle, m_berserkDurationTimerText, TimerProgressBar, BossBar,
         AutoSummonBossesText, CallFace, BossFace, AutoSummonBossesToggle, m_berserkTimerBar, m_forfeitButton,
         m_berserkTimerBarToggle, m_darkenedColour)

  bool BossSummoningLocked = false;  // the call of the boss stays away

  void Initialise(int floor);  // the stops move on if it is another one
  void _OnDistrictProgressionFinished();
  void _BossBrawl();
  void OnForfeit();
  void _AutoSummonBossesAuxButtonClicked();
  CALLS(_OnDistrictProgressionFinished, _BossBrawl, OnForfeit, _AutoSummonBossesAuxButtonClicked)

 private:
  void enabled() override;
  void onFloorProgression();
  void disabled() override { m_backKey = {}; }
  void update() override;

  void fillStops();
  void fillStop(SceneObject& stop, int floor, bool isPast);
  void showControls();
  void shrinkBossCall();
  void showBossCallMode();
  void showCounter();
  void showBoss();
  void showBerserk();

  int m_floor = -1;
  double m_callCame = -1;             // below 0: it is not there, or small already
  bool m_bossesComeUncalled = false;  // as the switch was last seen
  Tween m_saying;
  float m_counterShown = -1, m_bossShown = -1;
  Token m_backKey;
  COMPONENT(FloorProgressionRibbon)
};

// How much of the way to the boss is done. The first defender already counts for a tenth.
float progressToBoss(int remaining, int required);
}  // namespace PlayerView
