#pragma once
#include "core/root/load_step.h"
#include "engine/scene/event.h"

namespace App {
ENUM(PlatformConnectState, Initializing, Unconnected, Connected)

// News of the whole program. Whoever lives shorter than the program listens through on() or a Subscription.
struct EventBus {
  Event<LoadStep> LoadStepReached;
  Event<> OnBootFlowComplete;  // at the end of every boot, the first and each after a hard reset
  Event<> OnBeginHardReset;    // everything still stands
  Event<PlatformConnectState> OnPlatformConnectStateChanged;

  // Wishes that the root fulfils.
  Event<GameLoadType> HardReset;  // tear all layers down and boot again
  Event<> OnApplicationQuitRequested;
};
}  // namespace App
