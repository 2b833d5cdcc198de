#include "engine/loop/script.h"

#include <cstdio>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/fields/numbers.h"
#include "engine/loop/loop.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"

std::function<std::optional<Vector2>(Scene&, const std::string&)> findOnScreen;
std::function<void(const std::string&)> takePicture;

namespace {
std::map<std::string, ScriptWord>& words() {
  static std::map<std::string, ScriptWord> words;
  return words;
}

// At blanks, but for what stands in quotes.
std::vector<std::string> split(const std::string& line) {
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

std::optional<double> number(const std::string& text) {
  double value = 0;
  return parseNumber(text, value) ? std::optional(value) : std::nullopt;
}

// "540 1200", the name of something on the screen, or "Boots/Price" for one below another. `index` moves past
// it.
Vector2 placeIn(Script& script, const ScriptLine& line, size_t& index) {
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
  const Vector2 place = placeIn(*script, line, index);
  input().pressed(place);
  co_await nextFrame();
  co_await nextFrame();
  input().released(place);
  co_await nextFrame();
}

Routine<> drag(Ref<Script> script, ScriptLine line) {
  size_t index = 1;
  const Vector2 from = placeIn(*script, line, index);
  if (line.word(index++, "'to'") != "to") throw std::runtime_error("write: drag PLACE to PLACE [SECONDS]");
  const Vector2 to = placeIn(*script, line, index);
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

Routine<> key(Ref<Script>, ScriptLine line) {
  static const std::map<std::string, Key> keys{
      {"back", Key::Back},      {"enter", Key::Enter}, {"tab", Key::Tab}, {"backspace", Key::Backspace},
      {"space", Key::Space},    {"f", Key::F},         {"x", Key::X},     {"z", Key::Z},
      {"console", Key::Console}};
  const auto found = keys.find(line.word(1, "a key"));
  if (found == keys.end()) throw std::runtime_error("there is no key '" + line.words[1] + "'");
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

// "wait 2", or "wait for BossKilled 60": until that is traced anew, for a minute at most.
Routine<> wait(Ref<Script>, ScriptLine line) {
  if (line.word(1, "seconds, or 'for' and an event") != "for") {
    co_await unscaledSeconds(line.numberAt(1, "seconds"));
    co_return;
  }
  const std::string event = line.word(2, "an event");
  const double limit = line.words.size() > 3 ? line.numberAt(3, "seconds") : 60;
  const int before = timesTraced(event);
  for (int frames = 0; timesTraced(event) == before; ++frames) {
    if (frames > limit * 30) throw std::runtime_error("'" + event + "' did not come");
    co_await nextFrame();
  }
}

// "expect BossKilled 3": has been traced three times or more.
Routine<> expect(Ref<Script>, ScriptLine line) {
  const std::string& event = line.word(1, "an event");
  const int wanted = line.words.size() > 2 ? int(line.numberAt(2, "a number")) : 1;
  if (const int times = timesTraced(event); times < wanted) {
    throw std::runtime_error("'" + event + "' came " + std::to_string(times) + " times");
  }
  co_return;
}

Routine<> picture(Ref<Script>, ScriptLine line) {
  const std::string file = line.word(1, "a file");
  co_await frameEnd();
  if (takePicture) takePicture(file);
}

Routine<> album(double every, std::string name) {
  for (int count = 1;; ++count) {
    co_await frameEnd();
    if (takePicture) takePicture(name + (count < 10 ? "-0" : "-") + std::to_string(count) + ".png");
    co_await unscaledSeconds(every);
  }
}

// "pictures 20 strip": one now and every 20 seconds, strip-01.png and so on.
Routine<> pictures(Ref<Script> script, ScriptLine line) {
  script->start(album(line.numberAt(1, "seconds"), line.word(2, "a name")));
  co_return;
}

// "notch 90": so many pixels at the top are not the game's.
Routine<> notch(Ref<Script>, ScriptLine line) {
  const double high = line.numberAt(1, "pixels");
  screen().safeArea = {0, 0, float(screen().width), float(screen().height - high)};
  screen().changed();
  co_await nextFrame();
}

// "size 1080 2520": the window gets another shape.
Routine<> size(Ref<Script>, ScriptLine line) {
  screen().resize(int(line.numberAt(1, "pixels")), int(line.numberAt(2, "pixels")));
  co_await nextFrame();
}

// "clock +8h", or +3d: the calendar is put forward; the game notices when it starts anew.
Routine<> clock(Ref<Script>, ScriptLine line) {
  const std::string& by = line.word(1, "how far");
  const std::map<char, double> units{{'m', 60}, {'h', 3600}, {'d', 86400}};
  const auto unit = by.size() > 2 && by.front() == '+' ? units.find(by.back()) : units.end();
  const auto amount = unit == units.end() ? std::nullopt : number(by.substr(1, by.size() - 2));
  if (!amount) throw std::runtime_error("write: clock +8h");
  calendarAhead() += *amount * unit->second;
  co_await nextFrame();
}

// "meanwhile watch": the rest of the line goes on beside the following lines.
Routine<> meanwhile(Ref<Script> script, ScriptLine line) {
  line.word(1, "what");
  line.words.erase(line.words.begin());
  script->start(script->playLine(std::move(line)));
  co_return;
}

Routine<> quit(Ref<Script>, ScriptLine) {
  application().quit();
  co_await nextFrame();
}

[[maybe_unused]] const bool known = [] {
  for (auto& [word, play] :
       std::initializer_list<std::pair<const char*, ScriptWord>>{{"tap", tap},
                                                                 {"drag", drag},
                                                                 {"key", key},
                                                                 {"type", type},
                                                                 {"wait", wait},
                                                                 {"expect", expect},
                                                                 {"picture", picture},
                                                                 {"pictures", pictures},
                                                                 {"notch", notch},
                                                                 {"size", size},
                                                                 {"clock", clock},
                                                                 {"meanwhile", meanwhile},
                                                                 {"quit", quit}}) {
    registerScriptWord(word, play);
  }
  return true;
}();
}  // namespace

const std::string& ScriptLine::word(size_t index, const char* what) const {
  if (index >= words.size()) throw std::runtime_error(words[0] + ": " + what + " is missing");
  return words[index];
}

double ScriptLine::numberAt(size_t index, const char* what) const {
  const auto value = ::number(word(index, what));
  if (!value) throw std::runtime_error("'" + words[index] + "' is no number");
  return *value;
}

bool registerScriptWord(std::string word, ScriptWord play) {
  return words().emplace(std::move(word), play).second;
}

Script::Script(std::string file) : m_file(std::move(file)) {
  std::ifstream in(m_file);
  if (!in) throw std::runtime_error("there is no script " + m_file);
  std::string text;
  for (int number = 1; std::getline(in, text); ++number) {
    ScriptLine line{number, split(text)};
    if (line.words.empty()) continue;
    if (!words().contains(line.words[0])) {
      throw std::runtime_error(m_file + ":" + std::to_string(number) + ": there is no command '" +
                               line.words[0] + "'");
    }
    m_lines.push_back(std::move(line));
  }
}

void Script::firstFrame() { start(play()); }

Routine<> Script::play() {
  for (const ScriptLine& line : m_lines) {
    co_await playLine(line);
    if (application().ends) co_return;
  }
  application().quit();
}

Routine<> Script::playLine(ScriptLine line) {
  const auto found = words().find(line.words[0]);
  std::string failure;
  try {
    if (found == words().end()) throw std::runtime_error("there is no command '" + line.words[0] + "'");
    co_await found->second(this, line);
  } catch (const std::exception& e) {
    failure = e.what();
  }
  if (failure.empty()) co_return;
  std::fprintf(stderr, "%s:%d: %s\n", m_file.c_str(), line.number, failure.c_str());
  trace("ScriptFailed", {{"line", line.number}, {"why", failure}});
  application().quit(1);
}
