#include "engine/loop/script.h"
#include "logic/binder.h"
#include "logic/combat/berserk_system.h"

namespace DevTools {
namespace {
// "rage" begins the squad's rage, "rage off" ends it. It costs what it costs.
Routine<> rage(Ref<Script>, ScriptLine line) {
  const auto system = GameLogic::Binder::BerserkSystem;
  if (!system) throw std::runtime_error("nobody fights yet");
  const bool ends = line.words.size() > 1 && line.words[1] == "off";
  ends ? system->StopBerserk() : system->StartBerserk();
  co_return;
}
[[maybe_unused]] const bool known = registerScriptWord("rage", rage);
}  // namespace
}  // namespace DevTools
