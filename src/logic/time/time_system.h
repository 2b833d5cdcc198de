#pragma once
#include "engine/fields/fields.h"
#include "engine/fields/per_member.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
// The reasons for which the game is paused. RequestManager stands for online::requestPause(), which open
// requests hold.
ENUM(PauseType, Default, CheatMenu, RequestService, FullScreen, TechPopup, Timeline, RequestManager, Tutorial,
     MiniPopup)

// Sets the speed of time. If several things ask for a speed, the first of these counts: a pause, the
// tutorial, a menu, a short slow motion.
class TimeSystem : public Component {
 public:
  [[nodiscard]] Token pause(PauseType);
  void togglePause();  // pauses, or ends the pause of the last call
  bool isPausedBy(PauseType) const;
  bool paused() const;

  [[nodiscard]] Token tutorialSlowdown() { return m_tutorial.hold(); }  // slows down until time stands still
  bool tutorialSlowdownEnabled() const { return m_tutorial.on(); }
  [[nodiscard]] Token gameplaySlowdown();                   // slightly slower, for menus
  void gameplaySlowdownTemp(double seconds, double scale);  // in seconds of real time
  void speedCheat(double targetTimescale) { m_speedCheatTargetTimescale = targetTimescale; }

  double getGameTime() const { return m_gameTime; }  // seconds of fighting since the start of the game

 private:
  void update() override;
  void disabled() override;
  double wantedScale();
  void setTimescale(double);

  PerMember<PauseType, Switch> m_pauses;
  Token m_isPaused;  // held by togglePause()
  Switch m_tutorial, m_menu;
  int m_tutorialFrames = 0, m_menuFrames = 0, m_slowdownFrames = 0;  // frames since each slowdown began
  double m_slowdownLeft = 0, m_slowdownScale = 0;
  double m_speedCheatTargetTimescale = 1;
  double m_gameTime = 0;
};
}  // namespace GameLogic
