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
  // The program ends after this many seconds of Clock::unscaledTime. 0: no limit.
  double seconds = 0;
  // How many times as fast as real time the game runs. 0: as fast as real time or, without a window, as fast
  // as possible.
  double speed = 0;
  std::string script, trace, sound, home, server, language, device, show, picture;
  std::optional<std::string> serve;  // if set: run only the server, at this address or port
  std::optional<uint64_t> seed;
  // Faults to simulate, by the name of the request: {"user/save", "drop"}. The name "*" stands for all other
  // requests.
  std::map<std::string, std::string> faults;
  int width = 0, height = 0;  // wanted size of the screen in pixels; 0: 1080x1920
  // The game's date when the program starts, in seconds since 1970. None: now, or 2026-01-01 if there is a
  // script or a seed.
  std::optional<double> utc;
  // If set, the program only checks the archives at this path or, if the path is empty, the game's own
  // content.
  std::optional<std::string> checkContent;
  bool help = false;
  // `cheats` turns on the developers' tools. `support` starts the tool of the support staff, not the game.
  bool cheats = false, support = false;
  bool testScene = false;  // fight in the scene CityBlockTest, which has the same streets in every district

  // Whether the game should do exactly the same each time that it is started with this seed and script.
  bool isRunRepeatable() const { return seed || !script.empty(); }
  // Whether frames wait for the server's answers: in a fast game, minutes of game time could pass before an
  // answer.
  bool framesWaitForServer() const { return speed != 1 && (isRunRepeatable() || (headless && speed == 0)); }
};

struct OptionError : std::runtime_error {
  using runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& words);
// Returns the help text. docs/options.txt must have the same text, because ./play --help prints that file.
std::string usage();
bool isValidScreenSize(double wide, double high);  // whether a screen can have this size in pixels
