#include "engine/loop/options.h"

#include <algorithm>
#include <functional>

#include "engine/fields/numbers.h"
#include "engine/formats/dates.h"

bool isPhonesSize(double wide, double high) {
  return std::min(wide, high) >= 100 && std::max(wide, high) <= 8000;
}

namespace {
struct Option {
  std::string name, value, what;
  std::function<void(Options&, const std::string&)> set;
};

template <class T>
T number(const std::string& text) {
  T value{};
  if (!parseNumber(text, value) || value < T{}) throw OptionError("'" + text + "' is no number that fits");
  return value;
}

void readSize(Options& options, const std::string& size) {
  const size_t x = size.find('x');
  if (x == std::string::npos) throw OptionError("'" + size + "' is no size: write 1080x1920");
  options.width = number<int>(size.substr(0, x));
  options.height = number<int>(size.substr(x + 1));
  if (!isPhonesSize(options.width, options.height)) throw OptionError("'" + size + "' is no size of a phone");
}

void readFault(Options& options, const std::string& fault) {
  const size_t equals = fault.find('=');
  if (equals == std::string::npos) throw OptionError("'" + fault + "' is no fault: write REQUEST=refuse");
  options.faults[fault.substr(0, equals)] = fault.substr(equals + 1);
}

const std::vector<Option>& all() {
  using O = Options;
  using S = const std::string&;
  static const std::vector<Option> options{
      {"--headless", "", "no window, as fast as the machine goes", [](O& o, S) { o.headless = true; }},
      {"--seconds", "N", "end after so much game time", [](O& o, S v) { o.seconds = number<double>(v); }},
      {"--speed", "N", "times real time", [](O& o, S v) { o.speed = number<double>(v); }},
      {"--script", "FILE",
       "taps, keys, waits, pictures and expectations, line by line; - is what you type, while the game waits",
       [](O& o, S v) { o.script = v; }},
      {"--trace", "FILE", "what happens, as lines of JSON; - is standard output",
       [](O& o, S v) { o.trace = v; }},
      {"--sound", "FILE", "write what is heard into a .wav", [](O& o, S v) { o.sound = v; }},
      {"--seed", "N", "a run that can be repeated", [](O& o, S v) { o.seed = number<uint64_t>(v); }},
      {"--home", "DIR",
       "where profile and settings live; without it, scripts, seeds and runs without a window begin anew",
       [](O& o, S v) { o.home = v; }},
      {"--server", "URL-OR-FILE",
       "another server, by the file that it writes, or by address if it has the same keys",
       [](O& o, S v) { o.server = v; }},
      {"--serve", "[ADDRESS]", "only run the server, for games that reach it over the network",
       [](O& o, S v) { o.serve = v; }},
      {"--fault", "NAME=HOW",
       "refuse, fail, drop, delay or garble a request; refuse:2 does so twice, *=train loses some of all",
       readFault},
      {"--size", "WxH", "another phone", readSize},
      {"--language", "NAME", "another language: German", [](O& o, S v) { o.language = v; }},
      {"--device", "KIND", "a weak or an average one, with its speed, memory and quality",
       [](O& o, S v) { o.device = v; }},
      {"--clock", "DATE", "another day: 2026-05-01",
       [](O& o, S v) {
         o.utc = readDate(v);
         if (!o.utc) throw OptionError("'" + v + "' is no date: write 2026-05-01 or \"2026-05-01 18:30\"");
       }},
      {"--cheats", "", "for those who make the game: its console, cheats and figures",
       [](O& o, S) { o.cheats = true; }},
      {"--test-scene", "", "the same, in one block of the city that never changes: for trying things",
       [](O& o, S) { o.cheats = o.testScene = true; }},
      {"--support", "", "for those who help players: finds one, gives him what he has lost, or bans him",
       [](O& o, S) { o.support = true; }},
      {"--show", "RESOURCE", "one authored object alone, drawn anew when a file changes",
       [](O& o, S v) { o.show = v; }},
      {"--picture", "FILE", "with --show: save it and end", [](O& o, S v) { o.picture = v; }},
      {"--check-content", "[PATH]",
       "resolve every id, path, text, sprite and sound; or say what a server would refuse of an archive that "
       "is to be "
       "sent out, or of a folder with some",
       [](O& o, S v) { o.checkContent = v; }},
      {"--help", "", "this list", [](O& o, S) { o.help = true; }},
  };
  return options;
}
}  // namespace

Options readOptions(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    const auto option = std::ranges::find(all(), words[i], &Option::name);
    if (option == all().end()) throw OptionError("there is no option '" + words[i] + "'; see --help");
    const bool optional = option->value.starts_with('[');
    const bool hasValue = i + 1 < words.size() && !words[i + 1].starts_with("--");
    if (option->value.empty() || (optional && !hasValue)) {
      option->set(options, "");
    } else if (++i == words.size()) {
      throw OptionError(option->name + " needs a value: " + option->value);
    } else {
      try {
        option->set(options, words[i]);
      } catch (const OptionError& e) {
        throw OptionError(option->name + ": " + e.what());
      }
    }
  }
  return options;
}

std::string usage() {
  std::string text;
  for (auto& option : all()) {
    std::string left = "  " + option.name + " " + option.value;
    left.resize(std::max<size_t>(left.size() + 1, 28), ' ');
    text += left + option.what + "\n";
  }
  return text;
}
