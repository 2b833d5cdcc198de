#pragma once
#include "engine/fields/fields.h"
#include "engine/fields/per_member.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace GameLogic {
// Reasons for a pause of the game. Nothing uses RequestService and Timeline yet.
ENUM(PauseType, Default, CheatMenu, RequestService, FullScreen, TechPopup, Timeline, RequestManager, Tutorial,
     MiniPopup)

// Sets how fast game time passes. Of these causes, only the first active one counts: pause, tutorial, menu,
// slow motion.
class TimeSystem : public Component {
 public:
  [[nodiscard]] Token pause(PauseType);
  // For developers: pauses the game. If the last call has paused it, ends that pause.
  void togglePause();
  bool isPausedBy(PauseType) const;
  bool paused() const;

  // Slows time down within a few frames until it nearly stands still, while the token lives.
  [[nodiscard]] Token tutorialSlowdown() { return m_tutorial.hold(); }
  bool tutorialSlowdownEnabled() const { return m_tutorial.on(); }
  // Slows game time down to 70 % while the token lives. Nothing in the game uses this yet.
  [[nodiscard]] Token gameplaySlowdown();
  // Changes the speed of time to `scale` for so many seconds of real time; 1 is the normal speed.
  void gameplaySlowdownTemp(double seconds, double scale);
  void speedCheat(double targetTimescale) { m_speedCheatTargetTimescale = targetTimescale; }

  // Returns how many seconds of fighting have passed since the game last started or restarted.
  double getGameTime() const { return m_gameTime; }

 private:
  void update() override;
  void disabled() override;
  double advanceTimescale();
  void setTimescale(double);

  PerMember<PauseType, Switch> m_pauses;
  Token m_isPaused;  // the pause that togglePause() has begun
  Switch m_tutorial, m_menu;
  // Frame counters for the three kinds of slowdown: time slows down over several frames, not at once.
  int m_tutorialFrames = 0, m_menuFrames = 0, m_slowdownFrames = 0;
  double m_slowdownLeft = 0, m_slowdownScale = 0;
  double m_speedCheatTargetTimescale = 1;
  double m_gameTime = 0;
};
}  // namespace GameLogic
