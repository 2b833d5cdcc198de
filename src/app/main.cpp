#include <cstdio>
#include <malloc.h>

#include "app/program.h"
#include "engine/loop/script.h"

namespace {
// Plays the game with a script, and returns the program's exit code. This is 1 if the game has logged an
// error that the script does not read.
int playScript(const Options& options) {
  UnreadErrors errors;
  unreadScriptErrors = &errors;
  const Token forgets([] { unreadScriptErrors = nullptr; });
  const int code = play(options);
  return hasUnreadScriptErrors() ? 1 : code;
}
}  // namespace

int main(int count, char** words) {
  // Gives the memory of large images back to the system when they are freed.
  mallopt(M_MMAP_THRESHOLD, 256 * 1024);
  mallopt(M_TRIM_THRESHOLD, 4 << 20);  // keeps up to 4 MB of freed memory for the next frame
  try {
    const Options options = readOptions({words + 1, words + count});
    if (options.help) {
      std::printf("%s", usage().c_str());
      return 0;
    }
    if (options.checkContent) return checkContentOrArchives(*options.checkContent);
    if (options.serve) return runServer(options);
    return options.script.empty() ? play(options) : playScript(options);
  } catch (const OptionError& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
