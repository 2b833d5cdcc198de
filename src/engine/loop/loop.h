#pragma once
#include <functional>
#include <vector>

#include "engine/loop/options.h"
#include "engine/scene/scene.h"

// Seconds by which scripts have put the calendar forward.
double& calendarOffset();

// Runs the scene, frame by frame, until the application ends. While it is put away, the scene stands still.
class Loop {
 public:
  Loop(Scene&, const Options&);

  // Asked before each frame: the window's events, answers from the network.
  std::vector<std::function<void()>> beforeFrame;
  // In a repeatable run, and in one that is faster than life, each frame waits until none of these has an
  // open request.
  std::vector<std::function<bool()>> settled;
  double frameLength = 1.0 / 30;  // where it does not follow real time

  int run();  // the exit code

 private:
  void handleClockJump();
  void frame(double seconds);
  void finish();
  double length() const;
  double utc() const;

  Scene& m_scene;
  const Options m_options;
  const bool m_isEven;  // frames last the same, and the calendar goes with them
  const double m_startUtc, m_ahead;
  bool m_isAway = false;
  Subscription m_onPaused;
};
