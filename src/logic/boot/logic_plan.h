#pragma once
#include "core/root/context.h"
#include "online/async_operation.h"

namespace GameLogic {
// What comes up with the game's rules at each boot, in this order. Who builds a system adds its line in
// logic_plan.cpp. Where nothing stands yet, the step is recorded and left at once.
struct LogicPlan {
  using Request = online::AsyncOperation<> (*)();

  Routine<> (*createServices)() = nullptr;  // the connection to platform and game server
  Request logIntoPlatform = nullptr;        // the account
  Request logIntoServer = nullptr;          // brings the whole profile
  Routine<> (*saveProfile)() = nullptr;     // now, not some time later
  App::SystemList pools;                    // once in the life of the program
  App::SystemList tables;                   // read from data::DatabaseSystem and rule files
  App::SystemList systems;
};
LogicPlan gameLogic();

// A line of `tables`: fill<&Binder::DungeonResources>
template <auto* Slot>
void fill(App::Context&) {
  *Slot = std::make_shared<typename std::remove_pointer_t<decltype(Slot)>::element_type>();
}
}  // namespace GameLogic
