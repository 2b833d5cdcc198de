#pragma once
#include "engine/fields/fields.h"
#include "engine/fields/per_member.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
// Who may hold the game up. RequestManager does so by itself.
ENUM(PauseType, Default, CheatMenu, RequestService, FullScreen, TechPopup, Timeline, RequestManager, Tutorial,
     MiniPopup)

// How fast time runs. The strongest wish counts: a pause, then the tutorial, then a menu, then a moment worth
// seeing.
class TimeSystem : public Component {
 public:
  [[nodiscard]] Token pause(PauseType);
  void togglePause();  // for no reason but somebody's wish
  bool isPausedBy(PauseType) const;
  bool paused() const;

  [[nodiscard]] Token tutorialSlowdown() { return m_tutorial.hold(); }  // down to a standstill
  bool tutorialSlowdownEnabled() const { return m_tutorial.on(); }
  [[nodiscard]] Token gameplaySlowdown();                   // a little, behind a menu
  void gameplaySlowdownTemp(double seconds, double scale);  // of real time
  void speedCheat(double targetTimescale) { m_speedCheatTargetTimescale = targetTimescale; }

  double getGameTime() const { return m_gameTime; }  // seconds fought since the game came up

 private:
  void update() override;
  void disabled() override;
  double wantedScale();
  void setTimescale(double);

  PerMember<PauseType, Switch> m_pauses;
  Token m_isPaused;  // by toggling
  Switch m_tutorial, m_menu;
  int m_tutorialFrames = 0, m_menuFrames = 0, m_slowdownFrames = 0;  // since each began
  double m_slowdownLeft = 0, m_slowdownScale = 0;
  double m_speedCheatTargetTimescale = 1;
  double m_gameTime = 0;
};
}  // namespace GameLogic
