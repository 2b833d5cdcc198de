#include "core/root/binder.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/picture/picture.h"
#include "engine/scene/scene.h"

namespace App {
namespace {
// "switch hunt", "switch city": the game goes to the boss hunt, or back.
Routine<> switchMode(Ref<Script>, ScriptLine line) {
  const bool hunt = line.word(1, "hunt or city") == "hunt";
  Binder::EventBus.HardReset(hunt ? GameLoadType::SwitchToBossHunt : GameLoadType::SwitchToStory);
  co_return;
}

// "reset": tears the game down and goes on when it is up again. "reset 20" does so twenty times. The trace
// tells how much there is then, which must not grow.
Routine<> reset(Ref<Script> script, ScriptLine line) {
  for (double left = line.words.size() > 1 ? line.numberAt(1, "times") : 1; left > 0; --left) {
    const auto isUp = next(Binder::EventBus.OnBootFlowComplete);
    Binder::EventBus.HardReset(GameLoadType::InitGame);
    co_await isUp;
    trace("Reset", {{"objects", SceneObject::living()}, {"routines", int(script->scene().routines.size())}});
  }
}

// "unwatched": draws only the pictures that the script saves, so that it plays many times faster.
Routine<> unwatched(Ref<Script> script, ScriptLine) {
  if (const auto picture = script->scene().root().find<Picture>()) picture->setEnabled(false);
  co_return;
}

[[maybe_unused]] const bool known = registerScriptWord("reset", reset) &&
                                    registerScriptWord("switch", switchMode) &&
                                    registerScriptWord("unwatched", unwatched);
}  // namespace
}  // namespace App
