#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// Tells the program when the app goes into the background, comes back or ends.
struct Application {
  Event<bool> paused;  // true when the app goes into the background, false when it is back
  Event<bool> focused;
  Event<> quitting;  // raised before the program ends, after `paused`
  // Hold this while saving, or the app may pause or end too early.
  Switch unfinishedSaves;

  void quit(int code = 0);  // ends the program after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
