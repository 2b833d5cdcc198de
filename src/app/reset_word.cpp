#include "core/root/binder.h"
#include "engine/loop/script.h"

namespace App {
namespace {
// "reset": tears the game down and goes on when it is up again. "reset 20" does so twenty times.
Routine<> reset(Ref<Script>, ScriptLine line) {
  for (double left = line.words.size() > 1 ? line.numberAt(1, "times") : 1; left > 0; --left) {
    const auto isUp = next(Binder::EventBus.OnBootFlowComplete);
    Binder::EventBus.HardReset(GameLoadType::InitGame);
    co_await isUp;
  }
}

[[maybe_unused]] const bool known = registerScriptWord("reset", reset);
}  // namespace
}  // namespace App
