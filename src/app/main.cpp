#include <cstdio>
#include <malloc.h>

#include "app/program.h"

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
    return options.serve ? runServer(options) : play(options);
  } catch (const OptionError& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
