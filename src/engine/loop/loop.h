#pragma once
#include <functional>
#include <vector>

#include "engine/loop/options.h"
#include "engine/scene/scene.h"
#include "engine/system/token.h"

// Returns a reference to the number of seconds by which the calendar is put forward. Scripts change it.
double& calendarOffset();

// While the returned switch is on, frames follow one another faster. This shortens loading, which takes some
// 50 frames.
Switch& raisedFrameRate();

// Runs the scene's frames until the application ends. In the background, frames stop once everything is
// saved.
class Loop {
 public:
  Loop(Scene&, const Options&);

  // Functions that are called before each frame, and also in the background, while no frames run.
  std::vector<std::function<void()>> beforeFrame;
  // Functions that return true while no request is open. If Options::framesWaitForServer() is true, each
  // frame waits until all of them return true, but at most 30 s.
  std::vector<std::function<bool()>> settled;
  double frameLength = 1.0 / 30;  // seconds that a frame lasts when the game runs at normal speed

  int run();  // runs frames until the application ends, and returns the exit code

 private:
  void handleClockJump();
  void frame(double seconds);
  void finish();
  double secondsPerFrame() const;
  double utc() const;

  Scene& m_scene;
  const Options m_options;
  // Whether the game's clock and calendar advance by `frameLength` in each frame, however long the frame
  // really takes.
  const bool m_isEven;
  const double m_startUtc, m_ahead;
  bool m_isAway = false;
  Subscription m_onPaused;
};
