#include <cstdio>
#include <malloc.h>

#include "app/program.h"
#include "engine/loop/script.h"

namespace {
// Plays the game, and returns the program's exit code. A script fails if the game logs an error that the
// script does not read.
int playAndCheckErrors(const Options& options) {
  UnreadErrors& errors = unreadErrors();
  const int code = play(options);
  errors.hearing.release();  // from now on, no other thread changes `errors`
  if (options.script.empty() || errors.texts.empty()) return code;
  std::fprintf(stderr, "The script has failed, because the game has logged an error: %s\n",
               errors.texts[0].c_str());
  return 1;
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
    return options.serve ? runServer(options) : playAndCheckErrors(options);
  } catch (const OptionError& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
