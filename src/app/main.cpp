#include <cstdio>
#include <filesystem>

#include "engine/content/resources.h"
#include "engine/loop/loop.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"

namespace {
int play(const Options& options) {
  Clock clock;
  if (!options.trace.empty()) openTrace(options.trace, clock);
  Scene scene(clock);
  Loop loop(scene, options);
  if (!options.script.empty()) scene.root().addChild("Script").add<Script>(options.script);
  return loop.run();
}
}  // namespace

int main(int count, char** words) {
  try {
    const Options options = readOptions({words + 1, words + count});
    if (options.help) {
      std::printf("ironpace [OPTION]...\n%s", usage().c_str());
      return 0;
    }
    return play(options);
  } catch (const OptionError& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
