#pragma once
#include <string>

#include "core/root/load_step.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"

namespace GameLogic {
class Player;
}

namespace App {
ENUM(PlatformConnectState, Initializing, Unconnected, Connected)
ENUM(PlatformConnectType, GameCenter, Facebook, GooglePlay, Mock)

// The player's account at a service of the phone.
struct PlatformPlayerIdentity {
  std::string id, userName;
};

// Events of the whole program, such as a restart or a request to quit.
struct EventBus {
  Event<LoadStep> LoadStepReached;
  Event<> OnBootFlowComplete;  // raised when the game has started, also after a hard reset
  Event<> OnBeginHardReset;    // raised in a hard reset, before it destroys the game's systems
  Event<PlatformConnectState> OnPlatformConnectStateChanged;
  // Raised after each successful sign-in to a service of the phone; nothing listens yet.
  Event<PlatformConnectType, const PlatformPlayerIdentity&> OnPlatformProfileUpdated;
  // Nothing raises these two yet.
  Event<PlatformConnectType> OnPlatformFriendsUpdated;
  Event<Ref<GameLogic::Player>> OnPlayerAuthenticatedToBackend;

  Event<GameLoadType> HardReset;  // requests a restart of the game inside the program
  Event<> OnApplicationQuitRequested;
};
}  // namespace App
