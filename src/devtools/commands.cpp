#include "devtools/commands.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/fields/numbers.h"
#include "engine/formats/json_records.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/system/log.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"

namespace DebugView {
namespace {
struct Answer {
  bool done = false;
  std::string why = {};  // text of the exception that the command threw; empty if it threw none
};
Routine<Answer> runAndCatchError(Routine<bool> command) {
  try {
    co_return Answer{co_await std::move(command)};
  } catch (const std::exception& e) {
    co_return Answer{false, e.what()};
  }
}

Routine<> untilThereIsAPlayer() {
  co_await until([] { return bool(GameLogic::Binder::GameState.Player); });
}

// Waits until there is a player, then runs the command. Sends its requests again if the server does not
// answer.
Routine<Answer> run(ScriptLine line) {
  const Command& command = commandNamed(line.words[0]);
  if (!command.attempt)
    throw std::runtime_error("'" + line.words[0] + "' cannot stand after do, cannot, begin or try");
  co_await untilThereIsAPlayer();
  const auto result = GameLogic::execute(runAndCatchError(command.attempt(line)));
  while (!result.IsComplete()) {
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
    co_await nextFrame();
  }
  co_return result.IsSuccessful() ? result.Data() : Answer{};
}
// Returns whether the command has succeeded. If it throws an error, logs the error and returns false.
Routine<bool> runAndLogError(ScriptLine line) {
  const Answer answer = co_await run(std::move(line));
  if (!answer.why.empty()) logError(answer.why);
  co_return answer.done;
}

Routine<> runOrFail(Ref<Script>, ScriptLine line) {
  const Answer answer = co_await run(std::move(line));
  if (!answer.done) throw std::runtime_error(answer.why.empty() ? "the game refuses" : answer.why);
}

Routine<bool> runAsRoutine(decltype(RefusableCommand::run) run, ScriptLine line) {
  if (const auto* waits = std::get_if<Routine<bool> (*)(ScriptLine)>(&run))
    co_return co_await (*waits)(std::move(line));
  if (const auto* canRefuse = std::get_if<bool (*)(const ScriptLine&)>(&run)) co_return (*canRefuse)(line);
  std::get<void (*)(const ScriptLine&)>(run)(line);
  co_return true;
}

// Returns the line without its first word.
ScriptLine withoutFirstWord(ScriptLine line) {
  line.word(1, "what");
  line.words.erase(line.words.begin());
  return line;
}
Routine<> startCommand(Ref<Script> script, ScriptLine line) {
  script->start(runAndLogError(withoutFirstWord(std::move(line))));
  co_return;
}
Routine<> runAndExpectSuccess(Ref<Script> script, ScriptLine line) {
  return runOrFail(script, withoutFirstWord(std::move(line)));
}
Routine<> runAndExpectRefusal(Ref<Script>, ScriptLine line) {
  if (co_await runAndLogError(withoutFirstWord(line)))
    throw std::runtime_error("the game has not refused '" + line.words[1] + "'");
}

// Returns as JSON the player's rank and score in each hunt that is running or still has a reward for him.
std::string huntRanksAsJson() {
  auto hunts = GameLogic::BossHuntEventUtils::huntsWithUnclaimedReward();
  if (const auto running = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent()) hunts.push_back(running);
  Json::List places;
  for (auto& hunt : hunts) {
    const auto& [rows, partition, own] = hunt->LeaderboardState;
    places.push_back(Json::Object{
        {"hunt", hunt->Data.EventID},
        {"rank", own.Rank},
        {"bosses", own.Score},
        {"rows", static_cast<int64_t>(rows.size())},
        {"isAmongThem", std::ranges::count(rows, own.Rank, &online::EventLeaderboardEntryData::Rank) > 0}});
  }
  return Json(std::move(places)).text();
}

// Writes into the trace: the profile as it is sent to the server, and the player's ranks in hunts.
void tracePossessions() {
  trace("Owns", {{"profile",
                  toJson(GameLogic::OnlineSaveLoadHelper::LocalDataToRemoteData(GameLogic::player())).text()},
                 {"places", huntRanksAsJson()}});
}
Routine<> keepTracingPossessions(double interval) {
  for (;;) {
    // An interval of 0 would block the game.
    co_await unscaledSeconds(std::max(interval, 0.1));
    if (GameLogic::Binder::GameState.Player) tracePossessions();
  }
}
Routine<> startTracingPossessions(Ref<Script> script, ScriptLine line) {
  co_await untilThereIsAPlayer();
  tracePossessions();
  if (line.words.size() > 1) script->start(keepTracingPossessions(line.numberAt(1, "seconds")));
}
Routine<> tryAndTrace(Ref<Script>, ScriptLine line) {
  std::string words;
  for (size_t i = 1; i < line.words.size(); ++i) words += (i > 1 ? " " : "") + line.words[i];
  co_await untilThereIsAPlayer();
  tracePossessions();
  trace("Begins", {{"command", words}});
  const bool done = co_await runAndLogError(withoutFirstWord(line));
  trace("Ends", {{"command", words}, {"done", done}});
  co_await untilThereIsAPlayer();
  tracePossessions();
}

// Resends requests whenever a popup asks the player to retry: the popup would catch all taps of the script.
Routine<> retryFailedRequests(Ref<Script> script, ScriptLine line) {
  const Clock& clock = script->clock();
  const double end = clock.unscaledTime + line.numberAt(1, "seconds");
  for (; clock.unscaledTime < end; co_await nextFrame())
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"do", "COMMAND", "fails if the game refuses the command. 'do' can be left out: gain Coin 500",
      runAndExpectSuccess},
     {"cannot", "COMMAND", "fails unless the game refuses the command", runAndExpectRefusal},
     {"begin", "COMMAND", "starts the command, and does not wait for its result", startCommand},
     {"try", "COMMAND",
      "runs the command, and writes to the trace what the player has before and after; never fails",
      tryAndTrace},
     {"triesagain", "SECONDS",
      "sends requests again for so long when the server fails: meanwhile triesagain 60", retryFailedRequests},
     {"owns", "[SECONDS]", "writes to the trace what the player has, once or at this interval",
      startTracingPossessions}});
}  // namespace

Routine<Outcome> runConsoleLine(Ref<Script> hand, std::string text) {
  ScriptLine line{0, wordsOf(text)};
  if (line.words.empty()) co_return {};
  Outcome outcome{true, text + ": done"};
  try {
    co_await playCommand(hand, line);
  } catch (const std::exception& e) {
    outcome = {false, text + ": " + e.what()};
  }
  co_return outcome;
}

int enumValueAt(const ScriptLine& line, size_t index, const char* what, const EnumNames& members) {
  std::string name = line.word(index, what);
  if (name.empty()) throw std::runtime_error(std::string(what) + " is missing");
  double number = 0;
  if (parseNumber(name, number) && !enumName(members, int(number)).empty()) return int(number);
  name[0] = char(std::toupper(static_cast<unsigned char>(name[0])));
  if (const auto value = enumValue(members, name)) return *value;
  throw std::runtime_error("'" + line.words[index] + "' is not " + what +
                           didYouMean(name, std::views::keys(members)));
}
int wholeNumberAt(const ScriptLine& line, size_t index, const char* what) {
  return static_cast<int>(line.numberAt(index, what));
}

bool addRefusableCommands(std::initializer_list<RefusableCommand> commands) {
  for (const RefusableCommand& command : commands) {
    const auto run = [run = command.run](ScriptLine line) { return runAsRoutine(run, std::move(line)); };
    addCommands({{command.name, command.words, command.help, runOrFail, run}});
  }
  return true;
}
}  // namespace DebugView
