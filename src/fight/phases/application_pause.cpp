#include "fight/phases/application_pause.h"

#include "core/root/binder.h"
#include "core/root/splash.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"

namespace GameLogic {
bool SystemsShouldReactToApplicationPause() {
  if (App::Binder::Splash || App::Binder::HardResetRunning.on()) return false;
  const auto& [player, run, others] = Binder::GameState;
  return player && run && run->CurrentGameplayState != GameplayState::UNDETERMINED;
}
}  // namespace GameLogic
