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
  double seconds = 0;  // game time after which the program ends; 0: it does not end by itself
  // How many times faster than real time the game runs. 0: real time if there is a window, as fast as
  // possible without one.
  double speed = 0;
  std::string script, trace, sound, home, server, language, device, show, picture;
  std::optional<std::string> serve;  // if set: run only the server, at this address or port
  std::optional<uint64_t> seed;
  std::map<std::string, std::string> faults;  // request names, and what goes wrong with them
  int width = 0, height = 0;                  // size of the screen in pixels; 0: the usual one
  std::optional<double> utc;                  // the date at which the run begins; none: today
  std::optional<std::string> checkContent;    // if set: only check content, all of it or these archives
  bool help = false;
  bool cheats = false, support = false;  // tools for developers; tools for people who help players
  bool testScene = false;                // start in a part of the city that never changes

  // Whether the same seed and script give the same run. Then all frames have the same length, and the
  // calendar follows them.
  bool repeatable() const { return seed || !script.empty(); }
  // Whether each frame waits for the server's answers. Otherwise, minutes of game time would pass in a fast
  // run before an answer comes. In real time, answers may be late.
  bool waitsForAnswers() const { return speed != 1 && (repeatable() || (headless && speed == 0)); }
};

struct OptionError : std::runtime_error {
  using runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& words);
std::string usage();  // also in docs/options.txt, which ./play --help prints before the game is built
bool isValidScreenSize(double wide, double high);  // whether a screen can have this size in pixels
