#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// The program as the phone sees it. Closing the window is a pause first, then the end.
struct Application {
  Event<bool> paused;  // yes: put away; no: back again
  Event<bool> focused;
  Event<> quitting;
  Switch unfinished;  // a save that is under way: the end waits for it, some seconds at most

  void quit(int code = 0);  // after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
