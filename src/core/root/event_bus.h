#pragma once
#include "core/root/load_step.h"
#include "engine/scene/event.h"

namespace App {
ENUM(PlatformConnectState, Initializing, Unconnected, Connected)

// Events of the whole program. A component listens with on(). Other code must hold the Subscription for as
// long as it listens.
struct EventBus {
  Event<LoadStep> LoadStepReached;
  Event<> OnBootFlowComplete;  // raised when the game has started, also after a hard reset
  Event<> OnBeginHardReset;    // raised when a hard reset begins, before it destroys anything
  Event<PlatformConnectState> OnPlatformConnectStateChanged;

  Event<GameLoadType> HardReset;  // requests a restart of the game inside the program
  Event<> OnApplicationQuitRequested;
};
}  // namespace App
