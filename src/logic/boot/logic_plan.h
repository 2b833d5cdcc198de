#pragma once
#include "core/root/context.h"
#include "online/async_operation.h"

namespace GameLogic {
// What the start of the game's rules does, in this order. Add a new system in logic_plan.cpp. Steps that are
// null are skipped.
struct LogicPlan {
  using Request = online::AsyncOperation<> (*)();

  Routine<> (*createServices)() = nullptr;  // connects to the backend platform and the game server
  Request logIntoPlatform = nullptr;        // logs in with the player's account
  Request logIntoServer = nullptr;          // logs into the game server, and gets the whole profile
  Routine<> (*saveProfile)() = nullptr;     // at once, without a delay
  App::SystemList pools;                    // created once, and kept in a hard reset
  App::SystemList tables;                   // what is read from data::DatabaseSystem and from CSV files
  App::SystemList systems;
};
LogicPlan gameLogic();

// Creates an object for a slot of Binder. Used for LogicPlan::tables: fill<&Binder::DungeonResources>
template <auto* Slot>
void fill(App::Context&) {
  *Slot = std::make_shared<typename std::remove_pointer_t<decltype(Slot)>::element_type>();
}
}  // namespace GameLogic
