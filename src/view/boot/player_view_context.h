#pragma once
#include "core/root/context.h"

namespace PlayerView {
// The layer that shows the game and plays its sounds. It also runs when there is no window.
class PlayerViewContext : public App::Context {
 public:
  struct Plan {
    App::SystemList pools;    // object pools, created only once: they outlive a hard reset
    App::SystemList systems;  // created at the start and after each hard reset
  };
  explicit PlayerViewContext(Plan plan) : m_plan(std::move(plan)) {}
  static Plan plan();  // returns the pools and systems of src/view/; src/app/ adds those of other modules

 private:
  void enabled() override;
  Routine<> MapBindings(bool allocatePersistentObjectPools) override;

  const Plan m_plan;
  Subscription m_onMenuChanged, m_onMenuContentTabOpened;
};
}  // namespace PlayerView
