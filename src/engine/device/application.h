#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// Tells the program when the app goes into the background, comes back or ends. Before the program ends,
// `paused` is raised, then `quitting`.
struct Application {
  // Raised with true when the app has gone into the background, and with false when it is back. After a jump
  // of the system's clock, raised with both.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;
  // Hold this switch while something is being saved: frames then also run in the background, and the program
  // waits up to 5 s before it ends.
  Switch unfinishedSaves;

  void quit(int code = 0);  // ends the program after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
