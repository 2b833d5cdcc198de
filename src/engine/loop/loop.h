#pragma once
#include <functional>
#include <vector>

#include "engine/loop/options.h"
#include "engine/scene/scene.h"
#include "engine/system/token.h"

// Returns the seconds by which scripts have put the calendar forward. They can be changed.
double& calendarOffset();

// Held while the game loads. Loading takes some 50 frames with little work in each, so the loop then makes
// short frames. Runs whose frames all have the same length do not change.
Switch& shortFrames();

// Runs the scene, frame by frame, until the application ends. While the app is in the background, frames only
// run to finish a save.
class Loop {
 public:
  Loop(Scene&, const Options&);

  // Called before each frame: they read the window's events and answers from the network.
  std::vector<std::function<void()>> beforeFrame;
  // Return whether no request is open. In a repeatable run, and in one that is faster than real time, each
  // frame waits until all of them return true.
  std::vector<std::function<bool()>> settled;
  double frameLength = 1.0 / 30;  // seconds that a frame lasts if it does not follow real time

  int run();  // returns the exit code

 private:
  void handleClockJump();
  void frame(double seconds);
  void finish();
  double length() const;
  double utc() const;

  Scene& m_scene;
  const Options m_options;
  const bool m_isEven;  // all frames have the same length, and the calendar follows them
  const double m_startUtc, m_ahead;
  bool m_isAway = false;
  Subscription m_onPaused;
};
