#include "devtools/commands.h"

#include <map>
#include <stdexcept>

#include "engine/formats/json_records.h"
#include "engine/loop/trace.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/player/remote_profile.h"
#include "online/server_error_popup.h"

namespace DevTools {
namespace {
std::map<std::string, NamedCommand>& commands() {
  static std::map<std::string, NamedCommand> all;
  return all;
}

// On the command processor, as screens run them. When the server fails, somebody tries again.
Routine<bool> run(ScriptLine line) {
  line.words.erase(line.words.begin());
  const auto command = commands().find(line.word(0, "a command"));
  if (command == commands().end()) throw std::runtime_error("there is no command '" + line.words[0] + "'");
  const auto result = GameLogic::execute(command->second(line));
  while (!result.IsComplete()) {
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
    co_await nextFrame();
  }
  co_return result.IsSuccessful() && result.Data();
}

Routine<> begin(Ref<Script> script, ScriptLine line) {
  script->start(run(std::move(line)));
  co_return;
}
Routine<> expectDone(Ref<Script>, ScriptLine line) {
  if (!co_await run(line)) throw std::runtime_error("nothing comes of it");
}
Routine<> expectRefused(Ref<Script>, ScriptLine line) {
  if (co_await run(line)) throw std::runtime_error("it is done all the same");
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
  const bool done = co_await run(line);
  trace("Ends", {{"command", words}, {"done", done}});
  traceOwned();
}

[[maybe_unused]] const bool known = registerScriptWord("do", expectDone) &&
                                    registerScriptWord("cannot", expectRefused) &&
                                    registerScriptWord("begin", begin) &&
                                    registerScriptWord("try", attempt) && registerScriptWord("owns", owns);
}  // namespace

bool registerCommand(std::string name, NamedCommand command) {
  return commands().emplace(std::move(name), command).second;
}
}  // namespace DevTools
