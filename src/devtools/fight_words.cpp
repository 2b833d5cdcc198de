#include <algorithm>

#include "devtools/cheat_gift_words.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/super_frenzy.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/profile/player.h"

namespace DebugView {
namespace {
Routine<> startOrEndFrenzy(Ref<Script>, ScriptLine line) {
  const auto system = GameLogic::Binder::BerserkSystem;
  if (!system) throw std::runtime_error("the fight has not begun");
  const bool ends = line.words.size() > 1 && line.words[1] == "off";
  if (ends) system->StopBerserk();
  if (!ends) co_await forceBerserk();
}

// The command "superfrenzy 20" starts a super frenzy and waits for its end. Meanwhile, the HUD counts up to
// district 20.
Routine<> superFrenzy(Ref<Script>, ScriptLine line) {
  using namespace GameLogic;
  if (!isFighting()) throw std::runtime_error("no monster fights now");
  CmdStartSuperFrenzy(SuperFrenzyStartMethod::PostRetirement, 1, int(line.numberAt(1, "a district")));
  co_await until([] { return !isSuperFrenzyActive(); });
  // A super frenzy can give the squad new items. Write to the trace how many items the squad wears
  // afterwards.
  const auto& worn = player().squad.Items;
  trace("SuperFrenzyEnds",
        {{"worn", int(std::ranges::count_if(worn, [](auto& item) { return bool(item); }))}});
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"rage", "[off]", "starts a frenzy, or ends it", startOrEndFrenzy},
     {"superfrenzy", "DISTRICT",
      "starts a super frenzy, lets the HUD count up to this district, and waits for its end", superFrenzy}});
}  // namespace
}  // namespace DebugView
