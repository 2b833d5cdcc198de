#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

// The options of the command line.
struct Options {
  bool headless = false;
  // After how many seconds of Clock::unscaledTime the program ends; this time goes on while the game is
  // paused. 0: the program does not end by itself.
  double seconds = 0;
  // How many times as fast as real time the game runs. 0 means real time if there is a window, and as fast as
  // possible without one.
  double speed = 0;
  std::string script, trace, sound, home, server, language, device, show, picture;
  std::optional<std::string> serve;  // if set: run only the server, at this address or port
  std::optional<uint64_t> seed;
  // Faults to simulate, by the name of the request (* for all others): "drop", for example, or "refuse:2" for
  // the first two of these requests.
  std::map<std::string, std::string> faults;
  int width = 0, height = 0;  // size of the screen in pixels; 0: 1080x1920
  // The date at which the run begins, in seconds since 1970. None means now, or 2026-01-01 in a repeatable
  // run.
  std::optional<double> utc;
  // If set, the program only checks content and ends. An empty text means all content of the game. Otherwise
  // it is the path of archives that a server would send to players.
  std::optional<std::string> checkContent;
  bool help = false;
  // `cheats` turns on the developers' tools. `support` starts the tool of the support staff, not the game.
  bool cheats = false, support = false;
  bool testScene = false;  // fight in the scene CityBlockTest, a city block that never changes

  // Whether all runs with the same seed and script are identical. Each frame then advances the game's clock
  // and calendar by 1/30 s, however long it really takes.
  bool repeatable() const { return seed || !script.empty(); }
  // Whether each frame waits for the server's answers. In a fast run, minutes of game time could otherwise
  // pass before an answer comes.
  bool framesWaitForServer() const { return speed != 1 && (repeatable() || (headless && speed == 0)); }
};

struct OptionError : std::runtime_error {
  using runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& words);
// Returns the help text; docs/options.txt has the same, for ./play --help before the game is built.
std::string usage();
bool isValidScreenSize(double wide, double high);  // whether a screen can have this size in pixels
