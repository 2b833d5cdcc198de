#include "devtools/commands.h"

#include <stdexcept>

#include "engine/formats/json_records.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/player/remote_profile.h"
#include "online/server_error_popup.h"

namespace DevTools {
namespace {
// On the command processor, as screens run them. When the server fails, somebody tries again.
Routine<bool> run(ScriptLine line) {
  const Command& command = commandNamed(line.words[0]);
  if (!command.deed) throw std::runtime_error("'" + line.words[0] + "' is no deed of the player's");
  const auto result = GameLogic::execute(command.deed(line));
  while (!result.IsComplete()) {
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
    co_await nextFrame();
  }
  co_return result.IsSuccessful() && result.Data();
}

Routine<> doDeed(Ref<Script>, ScriptLine line) {
  if (!co_await run(line)) throw std::runtime_error("nothing comes of it");
}

// What follows the first word.
ScriptLine rest(ScriptLine line) {
  line.word(1, "what");
  line.words.erase(line.words.begin());
  return line;
}
Routine<> begin(Ref<Script> script, ScriptLine line) {
  script->start(run(rest(std::move(line))));
  co_return;
}
Routine<> expectDone(Ref<Script> script, ScriptLine line) { return doDeed(script, rest(std::move(line))); }
Routine<> expectRefused(Ref<Script>, ScriptLine line) {
  if (co_await run(rest(line))) throw std::runtime_error("it is done all the same");
}

// What travels to the server when the player is saved.
void traceOwned() {
  trace("Owns", {{"profile", toJson(GameLogic::LocalDataToRemoteData(GameLogic::player())).text()}});
}
Routine<> ownsEach(double interval) {
  for (;;) {
    co_await unscaledSeconds(interval);
    if (GameLogic::Binder::GameState.Player) traceOwned();
  }
}
Routine<> owns(Ref<Script> script, ScriptLine line) {
  co_await until([] { return bool(GameLogic::Binder::GameState.Player); });
  traceOwned();
  if (line.words.size() > 1) script->start(ownsEach(line.numberAt(1, "seconds")));
}
Routine<> attempt(Ref<Script>, ScriptLine line) {
  std::string words;
  for (size_t i = 1; i < line.words.size(); ++i) words += (i > 1 ? " " : "") + line.words[i];
  traceOwned();
  trace("Begins", {{"command", words}});
  const bool done = co_await run(rest(line));
  trace("Ends", {{"command", words}, {"done", done}});
  traceOwned();
}

[[maybe_unused]] const bool known = addCommands(
    {{"do", "COMMAND", "a deed; fails if nothing comes of it. Alone it does the same: gain Coin 500",
      expectDone},
     {"cannot", "COMMAND", "a deed; fails if something comes of it", expectRefused},
     {"begin", "COMMAND", "a deed; goes on without waiting for it", begin},
     {"try", "COMMAND", "a deed; traces what the player has before and after, whatever comes of it", attempt},
     {"owns", "[SECONDS]", "traces what the player has, and goes on doing so", owns}});
}  // namespace

bool addDeeds(std::initializer_list<Deed> deeds) {
  for (const Deed& deed : deeds) addCommands({{deed.name, deed.words, deed.help, doDeed, deed.run}});
  return true;
}
}  // namespace DevTools
