#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

// What the command line asks for.
struct Options {
  bool headless = false;
  double seconds = 0;  // of game time, then it ends; 0: until somebody quits
  double speed = 0;    // times real time; 0: a window keeps real time, without one it goes as fast as it can
  std::string script, trace, sound, home, server, language, device, show, picture;
  std::optional<std::string> serve;  // run only the server, at this address or port
  std::optional<uint64_t> seed;
  std::map<std::string, std::string> faults;  // request name to what happens to it
  int width = 0, height = 0;                  // of the phone
  std::optional<double> utc;                  // the day that the run believes in
  std::optional<std::string> checkContent;    // all that there is, or archives that are to be sent out
  bool help = false;
  bool cheats = false, support = false;  // the makers' tools, and the helpers'
  bool testScene = false;                // makers try things there

  // The same seed and script give the same run: frames of equal length, clocks that go with them.
  bool repeatable() const { return seed || !script.empty(); }
  // Each frame waits for answers: else game time would outrun them. In real time a late one comes late.
  bool waitsForAnswers() const { return speed != 1 && (repeatable() || (headless && speed == 0)); }
};

struct OptionError : std::runtime_error {
  using runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& words);
std::string usage();
bool isPhonesSize(double wide, double high);  // in pixels
