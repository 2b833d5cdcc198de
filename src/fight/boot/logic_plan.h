#pragma once
#include "core/root/context.h"
#include "online/async_operation.h"

namespace GameLogic {
// The functions that start the game's rules, in this order, and one that saves the profile. Null members are
// skipped.
struct LogicPlan {
  using Request = online::AsyncOperation<> (*)();

  // Connects to the backend platform, and waits until it answers.
  Routine<> (*connectToBackendPlatform)() = nullptr;
  Request logIntoBackendPlatform = nullptr;  // logs into the backend platform with the player's account
  Request logIntoServer = nullptr;           // logs into the game server, and receives the player's profile
  // Not a step of the start: saves the profile when the app quits or goes into the background.
  Routine<> (*saveProfile)() = nullptr;
  // Functions that create object pools. Called only once: the pools stay when a hard reset restarts the game.
  App::SystemList pools;
  // Functions that run after the game's tables have been loaded, for example to create
  // Binder::CharacterResources.
  App::SystemList tables;
  App::SystemList systems;
};
// Returns the steps that start the game's rules. docs/engine.md says how to add a system.
LogicPlan gameLogicPlan();

// Creates the object to which a pointer in Binder refers, as in `createInBinder<&Binder::DungeonResources>`.
template <auto* Slot>
void createInBinder(App::Context&) {
  *Slot = std::make_shared<typename std::remove_pointer_t<decltype(Slot)>::element_type>();
}
}  // namespace GameLogic
