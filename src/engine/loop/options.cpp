#include "engine/loop/options.h"

#include <algorithm>
#include <functional>

#include "engine/fields/numbers.h"
#include "engine/formats/dates.h"

bool isValidScreenSize(double wide, double high) {
  return std::min(wide, high) >= 100 && std::max(wide, high) <= 8000;
}

namespace {
struct Option {
  std::string name, value, what;
  std::function<void(Options&, const std::string&)> set;
};

template <class T>
T numberFrom(const std::string& text) {
  T value{};
  if (!parseNumber(text, value) || value < T{}) throw OptionError("'" + text + "' is no valid number");
  return value;
}

void readSize(Options& options, const std::string& size) {
  const size_t x = size.find('x');
  if (x == std::string::npos) throw OptionError("'" + size + "' is no size: write 1080x1920");
  options.width = numberFrom<int>(size.substr(0, x));
  options.height = numberFrom<int>(size.substr(x + 1));
  if (!isValidScreenSize(options.width, options.height))
    throw OptionError("'" + size + "' is no possible screen size: write 100 to 8000 pixels for each side");
}

void readFault(Options& options, const std::string& fault) {
  const size_t equals = fault.find('=');
  if (equals == std::string::npos) throw OptionError("'" + fault + "' names no fault: write REQUEST=refuse");
  options.faults[fault.substr(0, equals)] = fault.substr(equals + 1);
}

const std::vector<Option>& all() {
  using O = Options;
  using S = const std::string&;
  static const std::vector<Option> options{
      {"--headless", "", "no window; the game runs as fast as possible", [](O& o, S) { o.headless = true; }},
      {"--seconds", "N", "end after N seconds of game time",
       [](O& o, S v) { o.seconds = numberFrom<double>(v); }},
      {"--speed", "N", "run N times as fast as real time",
       [](O& o, S v) { o.speed = numberFrom<double>(v); }},
      {"--script", "FILE", "play a script, line by line; - plays what you type, and the game waits for it",
       [](O& o, S v) { o.script = v; }},
      {"--trace", "FILE", "write what happens as lines of JSON; - is standard output",
       [](O& o, S v) { o.trace = v; }},
      {"--sound", "FILE", "write all sound into a .wav file", [](O& o, S v) { o.sound = v; }},
      {"--seed", "N", "the same seed gives the same run",
       [](O& o, S v) { o.seed = numberFrom<uint64_t>(v); }},
      {"--home", "DIR",
       "the folder for saved files; without it, --script, --seed and --headless begin with an empty one",
       [](O& o, S v) { o.home = v; }},
      {"--server", "URL-OR-FILE",
       "use another server: by its connection file, or by its URL if it has the same keys",
       [](O& o, S v) { o.server = v; }},
      {"--serve", "[ADDRESS]", "only run the server, for games that reach it over the network",
       [](O& o, S v) { o.serve = v; }},
      {"--fault", "NAME=HOW",
       "refuse, fail, drop, delay or garble a request; refuse:2 does so twice, *=train loses some of all",
       readFault},
      {"--size", "WxH", "the size of the screen in pixels: 1080x1920", readSize},
      {"--language", "NAME", "play in another language: German", [](O& o, S v) { o.language = v; }},
      {"--device", "KIND", "act like a weak or an average phone, with its speed, memory and quality",
       [](O& o, S v) { o.device = v; }},
      {"--clock", "DATE", "begin on another date: 2026-05-01",
       [](O& o, S v) {
         o.utc = readDate(v);
         if (!o.utc) throw OptionError("'" + v + "' is no date: write 2026-05-01 or \"2026-05-01 18:30\"");
       }},
      {"--cheats", "", "for developers: console, cheats and figures", [](O& o, S) { o.cheats = true; }},
      {"--test-scene", "", "like --cheats, with the same streets in every district",
       [](O& o, S) { o.cheats = o.testScene = true; }},
      {"--support", "", "for helpers: find a player, give back what he has lost, or ban him",
       [](O& o, S) { o.support = true; }},
      {"--show", "RESOURCE", "show one object of content/ alone, and again whenever a file changes",
       [](O& o, S v) { o.show = v; }},
      {"--picture", "FILE", "with --show: save a picture and end", [](O& o, S v) { o.picture = v; }},
      {"--check-content", "[PATH]",
       "check all content, or the archives at PATH as a server does before it sends them out",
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
  std::string text = "ironpace [OPTION]...\n";
  for (auto& option : all()) {
    std::string left = "  " + option.name + " " + option.value;
    left.resize(std::max<size_t>(left.size() + 1, 28), ' ');
    text += left + option.what + "\n";
  }
  return text;
}
