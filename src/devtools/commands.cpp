#include "devtools/commands.h"

#include <map>
#include <stdexcept>

#include "logic/commands/execute.h"

namespace DevTools {
namespace {
std::map<std::string, NamedCommand>& commands() {
  static std::map<std::string, NamedCommand> all;
  return all;
}

// On the command processor, as screens run them.
Routine<bool> run(ScriptLine line) {
  line.words.erase(line.words.begin());
  const auto command = commands().find(line.word(0, "a command"));
  if (command == commands().end()) throw std::runtime_error("there is no command '" + line.words[0] + "'");
  const auto result = GameLogic::execute(command->second(line));
  co_await result;
  co_return result.IsSuccessful() && result.Data();
}

Routine<> expectDone(Ref<Script>, ScriptLine line) {
  if (!co_await run(line)) throw std::runtime_error("nothing comes of it");
}
Routine<> expectRefused(Ref<Script>, ScriptLine line) {
  if (co_await run(line)) throw std::runtime_error("it is done all the same");
}

[[maybe_unused]] const bool known =
    registerScriptWord("do", expectDone) && registerScriptWord("cannot", expectRefused);
}  // namespace

bool registerCommand(std::string name, NamedCommand command) {
  return commands().emplace(std::move(name), command).second;
}
}  // namespace DevTools
