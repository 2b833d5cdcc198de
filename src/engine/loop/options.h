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
  // The program ends after this many seconds of game time; 0: no limit.
  double seconds = 0;
  // Speed as a multiple of real time; 0: real time with a window, else unlimited.
  double speed = 0;
  std::string script, trace, sound, home, server, language, device, show, picture;
  std::optional<std::string> serve;  // if set: run only the server, at this address or port
  std::optional<uint64_t> seed;
  // For each server request, the fault to simulate: {"user/save", "drop"}. "*" means all others.
  std::map<std::string, std::string> faults;
  int width = 0, height = 0;  // size of the screen in pixels; 0: 1080x1920
  // The game's date at the start, in seconds since 1970; none: chosen by Loop.
  std::optional<double> utc;
  // If set: only check the server's archives at this path or, if it is empty, the game's content.
  std::optional<std::string> checkContent;
  bool help = false;
  // `cheats` adds developers' tools; `support` starts the support staff's tool.
  bool cheats = false, support = false;
  bool testScene = false;  // fight in the scene CityBlockTest, a city block that never changes

  // Whether these options ask for a run that is the same each time: with a seed or a script.
  bool isRunRepeatable() const { return seed || !script.empty(); }
  // Whether each frame waits for the server's answers. Otherwise, they could come many frames later.
  bool framesWaitForServer() const { return speed != 1 && (isRunRepeatable() || (headless && speed == 0)); }
};

struct OptionError : std::runtime_error {
  using runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& words);
// Returns the text of --help. docs/options.txt must have the same text.
std::string usage();
bool isValidScreenSize(double wide, double high);  // whether a screen can have this size in pixels
