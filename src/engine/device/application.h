#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// Tells the program when the app goes into the background, comes back or ends. Before the program ends,
// `paused` is raised, then `quitting`.
struct Application {
  // Raised with true when the app has gone into the background, and with false when it is back. Also raised
  // with true and at once with false when the system's date and time have jumped, for example because the
  // computer has slept.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;
  // Hold this switch while something is being saved. In the background, frames only run while it is held.
  // Before the program ends, it waits until nobody holds the switch, but not longer than 5 seconds.
  Switch unfinishedSaves;

  void quit(int code = 0);  // ends the program after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
