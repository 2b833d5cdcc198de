#pragma once
#include "engine/scene/event.h"

// The program as the phone sees it. Closing the window is a pause first, then the end.
struct Application {
  Event<bool> paused;   // yes: put away; no: back again
  Event<bool> focused;
  Event<> quitting;

  void quit(int code = 0);  // after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
