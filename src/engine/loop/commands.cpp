#include "engine/loop/commands.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/fields/numbers.h"

namespace {
// Sorts the names of commands without regard to capitals.
struct IgnoringCase {
  bool operator()(std::string_view a, std::string_view b) const {
    const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::ranges::lexicographical_compare(a, b, {}, small, small);
  }
};
using Commands = std::map<std::string_view, Command, IgnoringCase>;
Commands& table() {
  static Commands commands;
  return commands;
}
}  // namespace

const std::string& ScriptLine::word(size_t index, const char* what) const {
  if (index < words.size()) return words[index];
  const Command& command = commandNamed(words[0]);
  throw std::runtime_error(words[0] + ": " + what + " is missing; write: " + words[0] + " " +
                           std::string(command.words));
}

double ScriptLine::numberAt(size_t index, const char* what) const {
  double value = 0;
  if (!parseNumber(word(index, what), value)) throw std::runtime_error("'" + words[index] + "' is no number");
  return value;
}

bool addCommands(std::initializer_list<Command> commands) {
  for (const Command& command : commands) {
    if (!table().emplace(command.name, command).second)
      throw std::logic_error("two commands are named '" + std::string(command.name) + "'");
  }
  return true;
}

bool addHarmlessCommands(std::initializer_list<Command> commands) {
  addCommands(commands);
  for (const Command& command : commands) table().at(command.name).isHarmless = true;
  return true;
}

const Command& commandNamed(std::string_view name) {
  if (const auto found = table().find(name); found != table().end()) return found->second;
  throw std::runtime_error("there is no command '" + std::string(name) + "'" +
                           didYouMean(name, std::views::keys(table())) + " ('help' lists all)");
}

Routine<> playCommand(Ref<Script> script, ScriptLine line) {
  const Command& command = commandNamed(line.words[0]);
  if (onlyHarmlessCommands && !command.isHarmless)
    throw std::runtime_error("'" + line.words[0] + "' works only on your own server: see docs/tools.md");
  return command.play(script, std::move(line));
}

std::string helpOnCommandsWith(std::string_view word) {
  constexpr size_t column = 44;
  std::string lines;
  for (auto& [name, command] : table()) {
    if (name.find(word) == name.npos && command.help.find(word) == name.npos) continue;
    std::string line = std::string(name) + (command.words.empty() ? "" : " ") + std::string(command.words);
    line.resize(std::max(line.size() + 2, column), ' ');
    lines += line + std::string(command.help) + "\n";
  }
  return lines;
}
