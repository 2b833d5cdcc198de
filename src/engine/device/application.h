#pragma once
#include "engine/scene/event.h"
#include "engine/system/token.h"

// Tells the program when the app goes into the background, comes back or ends.
struct Application {
  // Raised with true when the app has gone into the background or ends, and with false when it is back. Also
  // raised with true and then false when the device's clock jumps.
  Event<bool> paused;
  Event<bool> focused;
  Event<> quitting;  // raised before the program ends, after `paused`
  // Hold this switch while saving: frames then go on in the background, and the program waits up to 5 s
  // before it ends.
  Switch unfinishedSaves;

  void quit(int code = 0);  // ends the program after this frame
  bool ends = false;
  int exitCode = 0;
};

Application& application();
