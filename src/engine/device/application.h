#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// The state of the app, and events when that changes. Before the program ends, `paused` is raised, then
// `quitting`.
struct Application {
  // Raised with true when the app has gone into the background, with false when it is back. Both are also
  // raised when the calendar has jumped, for example because the computer has slept.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;
  // On while something is being saved. The program waits for this before it ends, but only for some seconds.
  Switch unfinishedSaves;

  void quit(int code = 0);  // ends the program after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
