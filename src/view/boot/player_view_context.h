#pragma once
#include "core/root/context.h"

namespace PlayerView {
// The layer of what a player sees, hears and touches. It stands above the rules, listens to them, and runs
// the same where nobody looks.
class PlayerViewContext : public App::Context {
 public:
  struct Plan {
    App::SystemList pools;    // once in the life of the program
    App::SystemList systems;  // at each boot
  };
  explicit PlayerViewContext(Plan plan) : m_plan(std::move(plan)) {}
  static Plan plan();  // without the screens, which stand below this room

 private:
  void enabled() override;
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;

  const Plan m_plan;
  Subscription m_onMenuChanged, m_onMenuContentTabOpened;
};
}  // namespace PlayerView
