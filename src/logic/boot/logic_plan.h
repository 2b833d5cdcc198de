#pragma once
#include "core/root/context.h"
#include "online/async_operation.h"

namespace GameLogic {
// The steps that start the game's rules, in this order, and one that saves. Null steps are skipped.
struct LogicPlan {
  using Request = online::AsyncOperation<> (*)();

  // Connects to the backend platform, and waits until it is ready.
  Routine<> (*createServices)() = nullptr;
  Request logIntoPlatform = nullptr;  // logs into the backend platform with the player's account
  Request logIntoServer = nullptr;    // logs into the game server, which sends the whole profile
  // Saves the profile when the app quits or goes into the background.
  Routine<> (*saveProfile)() = nullptr;
  App::SystemList pools;   // functions that create object pools, which survive a hard reset
  App::SystemList tables;  // functions that create objects from tables, such as CharacterResources
  App::SystemList systems;
};
// Returns the steps that start the game's rules.
LogicPlan gameLogicPlan();

// Creates an object for `Slot`, the address of a pointer in Binder.
template <auto* Slot>
void createInBinder(App::Context&) {
  *Slot = std::make_shared<typename std::remove_pointer_t<decltype(Slot)>::element_type>();
}
}  // namespace GameLogic
