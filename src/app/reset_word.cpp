#include "core/root/binder.h"
#include "engine/loop/script.h"

namespace App {
namespace {
// "reset": tears the game down and goes on when it is up again.
Routine<> reset(Ref<Script>, ScriptLine) {
  const auto isUp = next(Binder::EventBus.OnBootFlowComplete);
  Binder::EventBus.HardReset(GameLoadType::InitGame);
  co_await isUp;
}

[[maybe_unused]] const bool known = registerScriptWord("reset", reset);
}  // namespace
}  // namespace App
