#include "engine/loop/script.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <map>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/fields/numbers.h"
#include "engine/loop/loop.h"
#include "engine/loop/options.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"

std::function<std::optional<Vector2>(Scene&, const std::string&)> findOnScreen;
std::function<void(const std::string&)> takePicture;

namespace {
std::optional<double> number(const std::string& text) {
  double value = 0;
  return parseNumber(text, value) ? std::optional(value) : std::nullopt;
}

// Reads a position: "540 1200" in pixels, or an object's name. Moves `index` to the next word.
Vector2 readPosition(Script& script, const ScriptLine& line, size_t& index) {
  const std::string& first = line.word(index, "a place");
  if (const auto x = number(first)) {
    const Vector2 place{float(*x), float(line.numberAt(index + 1, "y"))};
    index += 2;
    return place;
  }
  ++index;
  const auto place = findOnScreen ? findOnScreen(script.scene(), first) : std::nullopt;
  if (!place) throw std::runtime_error("there is no '" + first + "' on the screen");
  return *place;
}

Routine<> tap(Ref<Script> script, ScriptLine line) {
  size_t index = 1;
  const Vector2 place = readPosition(*script, line, index);
  input().pressed(place);
  co_await nextFrame();
  co_await nextFrame();
  if (index < line.words.size()) co_await unscaledSeconds(line.numberAt(index, "seconds"));
  input().released(place);
  co_await nextFrame();
}

Routine<> drag(Ref<Script> script, ScriptLine line) {
  size_t index = 1;
  const Vector2 from = readPosition(*script, line, index);
  if (line.word(index++, "'to'") != "to")
    throw std::runtime_error("drag: 'to' is missing; write: drag PLACE to PLACE [SECONDS]");
  const Vector2 to = readPosition(*script, line, index);
  const double length = index < line.words.size() ? line.numberAt(index, "seconds") : 0.3;
  const int steps = std::max(1, int(length * 30));
  input().pressed(from);
  for (int i = 1; i <= steps; ++i) {
    co_await nextFrame();
    input().moved(lerp(from, to, float(i) / float(steps)));
  }
  input().released(to);
  co_await nextFrame();
}

Routine<> moveFinger(Ref<Script> script, ScriptLine line) {
  static std::map<int64_t, Vector2> down;
  const auto number = int64_t(line.numberAt(1, "its number"));
  const auto lies = down.find(number);
  if (line.word(2, "a place, or 'up'") != "up") {
    size_t index = 2;
    const Vector2 place = readPosition(*script, line, index);
    (lies == down.end() ? input().pressed : input().moved)({place, number});
    down[number] = place;
  } else if (lies != down.end()) {
    input().released({lies->second, number});
    down.erase(lies);
  }
  co_await nextFrame();
}

Routine<> wheel(Ref<Script> script, ScriptLine line) {
  size_t index = 1;
  const Vector2 place = readPosition(*script, line, index);
  input().wheelTurned(place, {0, float(line.numberAt(index, "how many notches down"))});
  co_await nextFrame();
}

Routine<> key(Ref<Script>, ScriptLine line) {
  static const std::map<std::string, Key> keys{
      {"back", Key::Back},      {"enter", Key::Enter}, {"tab", Key::Tab}, {"backspace", Key::Backspace},
      {"space", Key::Space},    {"f", Key::F},         {"x", Key::X},     {"z", Key::Z},
      {"console", Key::Console}};
  const auto found = keys.find(line.word(1, "a key"));
  if (found == keys.end()) {
    std::string known;
    for (auto& [name, key] : keys) known += " " + name;
    throw std::runtime_error("there is no key '" + line.words[1] + "'; there are:" + known);
  }
  const Key pressed = found->second;
  input().keyDown(pressed);
  co_await nextFrame();
  input().keyUp(pressed);
  co_await nextFrame();
}

Routine<> type(Ref<Script>, ScriptLine line) {
  input().typed(line.word(1, "a text"));
  co_await nextFrame();
}

Routine<> wait(Ref<Script>, ScriptLine line) {
  if (line.word(1, "seconds, or 'for' and an event") != "for") {
    co_await unscaledSeconds(line.numberAt(1, "seconds"));
    co_return;
  }
  const std::string event = line.word(2, "an event");
  const double limit = line.words.size() > 3 ? line.numberAt(3, "seconds") : 60;
  const int before = timesTraced(event);
  for (int frames = 0; timesTraced(event) == before; ++frames) {
    if (frames > limit * 30)
      throw std::runtime_error("'" + event + "' was not traced within " + numberText(limit) + " seconds");
    co_await nextFrame();
  }
}

Routine<> expectTraced(Ref<Script>, ScriptLine line) {
  const std::string& event = line.word(1, "an event");
  const int wanted = line.words.size() > 2 ? int(line.numberAt(2, "a number")) : 1;
  if (const int times = timesTraced(event); times < wanted) {
    throw std::runtime_error("'" + event + "' was traced only " + std::to_string(times) + " times");
  }
  co_return;
}

Routine<> readErrors(Ref<Script>, ScriptLine line) {
  const std::string& text = line.word(1, "a part of the error's text");
  if (!unreadScriptErrors) throw std::runtime_error("'logged' works only in scripts");
  if (!unreadScriptErrors->read(text))
    throw std::runtime_error("the game has logged no error with the text '" + text + "'");
  co_return;
}

Routine<> tolerateErrors(Ref<Script>, ScriptLine line) {
  if (unreadScriptErrors) unreadScriptErrors->tolerate(line.word(1, "a part of the error's text"));
  co_return;
}

Routine<> savePicture(Ref<Script>, ScriptLine line) {
  const std::string file = line.word(1, "a file");
  co_await frameEnd();
  if (takePicture) takePicture(file);
}

Routine<> savePictures(double every, std::string name) {
  for (int count = 1;; ++count) {
    co_await frameEnd();
    if (takePicture) takePicture(name + (count < 10 ? "-0" : "-") + std::to_string(count) + ".png");
    co_await unscaledSeconds(every);
  }
}

Routine<> pictures(Ref<Script> script, ScriptLine line) {
  script->start(savePictures(line.numberAt(1, "seconds"), line.word(2, "a name")));
  co_return;
}

Routine<> simulateNotch(Ref<Script>, ScriptLine line) {
  const double high = line.numberAt(1, "pixels");
  screen().safeArea = {0, 0, float(screen().width), float(screen().height - high)};
  screen().changed();
  co_await nextFrame();
}

Routine<> size(Ref<Script>, ScriptLine line) {
  const double wide = line.numberAt(1, "pixels"), high = line.numberAt(2, "pixels");
  if (!isValidScreenSize(wide, high))
    throw std::runtime_error("a screen cannot have this size; write 100 to 8000 pixels");
  screen().resize(int(wide), int(high));
  co_await nextFrame();
}

Routine<> advanceCalendar(Ref<Script>, ScriptLine line) {
  const std::string& by = line.word(1, "how far");
  const std::map<char, double> units{{'m', 60}, {'h', 3600}, {'d', 86400}};
  const auto unit = by.size() > 2 && by.front() == '+' ? units.find(by.back()) : units.end();
  const auto amount = unit == units.end() ? std::nullopt : number(by.substr(1, by.size() - 2));
  if (!amount) throw std::runtime_error("'" + by + "' is no time to go forward: write +30m, +8h or +1d");
  calendarOffset() += *amount * unit->second;
  co_await nextFrame();
}

Routine<> meanwhile(Ref<Script> script, ScriptLine line) {
  line.word(1, "what");
  line.words.erase(line.words.begin());
  script->start(script->playLineOrQuit(std::move(line)));
  co_return;
}

Routine<> help(Ref<Script>, ScriptLine line) {
  std::fputs(helpOnCommandsWith(line.words.size() > 1 ? line.words[1] : "").c_str(), stdout);
  co_return;
}

Routine<> quit(Ref<Script>, ScriptLine) {
  application().quit();
  co_await nextFrame();
}

[[maybe_unused]] const bool registeredAtStart = addHarmlessCommands(
    {{"tap", "PLACE [SECONDS]",
      "a finger taps, or lies there for so long; a place is a name on the screen, Good/Price for one below "
      "another, or two pixels, counted from the lower left",
      tap},
     {"drag", "PLACE to PLACE [SECONDS]", "a finger drags", drag},
     {"finger", "NUMBER PLACE|up", "one of several comes there, moves there, or goes", moveFinger},
     {"wheel", "PLACE NOTCHES", "turns the mouse wheel there: down, or up if the number is negative", wheel},
     {"key", "KEY", "presses it: back, enter, tab, backspace, space, f, x, z or console", key},
     {"type", "TEXT", "into the field that has the focus", type},
     {"wait", "SECONDS | for EVENT [SECONDS]", "or until that is traced anew, for a minute at most", wait},
     {"expect", "EVENT [TIMES]", "fails unless it has been traced so often", expectTraced},
     {"logged", "TEXT",
      "fails unless the game has logged an error with this text; at other errors, the script fails",
      readErrors},
     {"tolerate", "TEXT", "errors with this text do not make the script fail", tolerateErrors},
     {"picture", "FILE", "saves what is on the screen", savePicture},
     {"pictures", "SECONDS NAME",
      "saves one now and each time so many seconds are over: NAME-01.png and so on", pictures},
     {"notch", "PIXELS", "so many at the top are not the game's", simulateNotch},
     {"size", "WIDTH HEIGHT", "the window gets another shape", size},
     {"clock", "+8h", "puts the calendar forward by m, h or d; the game notices when it starts anew",
      advanceCalendar},
     {"meanwhile", "LINE", "goes on beside the following lines", meanwhile},
     {"help", "[WORD]", "prints all commands, or those about something", help},
     {"quit", "", "ends the game", quit}});
}  // namespace

bool hasUnreadScriptErrors() {
  const auto errors = unreadScriptErrors ? unreadScriptErrors->readAll() : std::vector<std::string>();
  if (errors.empty()) return false;
  std::fprintf(stderr, "The script has failed, because the game has logged an error: %s\n",
               errors[0].c_str());
  return true;
}

void killProgram() {
  if (hasUnreadScriptErrors()) std::_Exit(1);
  std::raise(SIGKILL);
  std::abort();
}

std::vector<std::string> wordsOf(const std::string& line) {
  std::vector<std::string> parts;
  bool quoted = false, open = false;
  for (const char c : line) {
    if (c == '#' && !quoted && !open) break;
    if (c == '"') {
      quoted = !quoted;
      if (!open) parts.emplace_back();
      open = true;
    } else if (c == ' ' && !quoted) {
      open = false;
    } else {
      if (!open) parts.emplace_back();
      open = true;
      parts.back() += c;
    }
  }
  return parts;
}

namespace {
// Reads on to the next line that has a command, and returns it; none at the end of the text.
std::optional<ScriptLine> nextLine(std::istream& in, int& number) {
  std::string text;
  while (std::getline(in, text)) {
    ScriptLine line{++number, wordsOf(text)};
    if (!line.words.empty()) return line;
  }
  return {};
}
}  // namespace

Script::Script(std::string file) : m_file(std::move(file)) {
  if (readsTerminal()) return;
  std::ifstream in(m_file);
  if (!in) throw std::runtime_error("there is no script " + m_file);
  int number = 0;
  while (auto line = nextLine(in, number)) {
    try {
      commandNamed(line->words[0]);
    } catch (const std::exception& e) {
      throw std::runtime_error(m_file + ":" + std::to_string(number) + ": " + e.what());
    }
    m_lines.push_back(std::move(*line));
  }
}

void Script::firstFrame() {
  if (!m_file.empty()) start(readsTerminal() ? playTypedLinesAndQuit() : play());
}

Routine<> Script::play() {
  for (const ScriptLine& line : m_lines) {
    co_await playLineOrQuit(line);
    if (application().ends) co_return;
  }
  application().quit();
}

// Plays commands that are typed in the terminal. The game stands still while it waits for a line.
Routine<> Script::playTypedLinesAndQuit() {
  int number = 0;
  while (!application().ends) {
    std::fputs("> ", stderr);
    const auto line = nextLine(std::cin, number);
    if (!line) break;
    const std::string failure = co_await playLineAndReturnError(*line);
    if (!failure.empty()) std::fprintf(stderr, "%s\n", failure.c_str());
  }
  application().quit();
}

Routine<std::string> Script::playLineAndReturnError(ScriptLine line) {
  try {
    co_await playCommand(this, line);
  } catch (const std::exception& e) {
    co_return e.what();
  }
  co_return "";
}

Routine<> Script::playLineOrQuit(ScriptLine line) {
  const std::string failure = co_await playLineAndReturnError(line);
  if (failure.empty()) co_return;
  std::fprintf(stderr, "%s:%d: %s\n", m_file.c_str(), line.number, failure.c_str());
  trace("ScriptFailed", {{"line", line.number}, {"why", failure}});
  application().quit(1);
}
