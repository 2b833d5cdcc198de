#pragma once
#include <functional>
#include <vector>

#include "engine/loop/options.h"
#include "engine/scene/scene.h"
#include "engine/system/token.h"

// Returns the seconds by which scripts have put the game's calendar forward.
double& calendarOffset();

// Hold this switch to shorten frames: loading takes some 50 of them, and so gets faster.
Switch& shortFrames();

// Runs the scene, frame by frame, until the application ends.
class Loop {
 public:
  Loop(Scene&, const Options&);

  // Functions that are called before each frame, and also in the background.
  std::vector<std::function<void()>> beforeFrame;
  // Functions that return true when no request to a server is open.
  std::vector<std::function<bool()>> settled;
  double frameLength = 1.0 / 30;  // seconds that a frame lasts when the game runs at normal speed

  int run();  // runs frames until the application ends, and returns the exit code

 private:
  void handleClockJump();
  void frame(double seconds);
  void finish();
  double length() const;
  double utc() const;

  Scene& m_scene;
  const Options m_options;
  // Whether each frame advances the game's clock by exactly `frameLength`.
  const bool m_isEven;
  const double m_startUtc, m_ahead;
  bool m_isAway = false;
  Subscription m_onPaused;
};
