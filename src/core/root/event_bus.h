#pragma once
#include "core/root/load_step.h"
#include "engine/scene/event.h"

namespace App {
ENUM(PlatformConnectState, Initializing, Unconnected, Connected)

// Events of the whole program, such as a restart or a request to quit.
struct EventBus {
  Event<LoadStep> LoadStepReached;
  Event<> OnBootFlowComplete;  // raised when the game has started, also after a hard reset
  Event<> OnBeginHardReset;    // raised in a hard reset, before it destroys the game's systems
  Event<PlatformConnectState> OnPlatformConnectStateChanged;

  Event<GameLoadType> HardReset;  // requests a restart of the game inside the program
  Event<> OnApplicationQuitRequested;
};
}  // namespace App
