// How long the game itself works for each frame, whatever the graphics card and other programs do meanwhile.
#include <algorithm>
#include <ctime>
#include <sys/resource.h>

#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"

namespace DevTools {
namespace {
constexpr double late = 8, tooLate = 16;  // milliseconds

// What this thread has used so far.
struct Work {
  double milliseconds, newMegabytes;  // memory that it was the first to touch, which may be most of the work
};
Work workSoFar() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  rusage used;
  getrusage(RUSAGE_THREAD, &used);
  return {double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6, double(used.ru_minflt) * 4096 / 1e6};
}

// "meanwhile frames 600": what began in a late frame stands above its line in the trace.
Routine<> frames(Ref<Script> script, ScriptLine line) {
  const double end = script->clock().unscaledTime + line.numberAt(1, "seconds");
  int count = 0, lateOnes = 0, tooLateOnes = 0;
  double longest = 0;
  co_await frameEnd();
  const Work start = workSoFar();
  Work before = start;
  while (script->clock().unscaledTime < end) {
    co_await frameEnd();
    const Work now = workSoFar();
    const double worked = now.milliseconds - before.milliseconds;
    ++count;
    lateOnes += worked > late;
    tooLateOnes += worked > tooLate;
    longest = std::max(longest, worked);
    if (worked > late)
      trace("LateFrame",
            {{"milliseconds", worked}, {"newMegabytes", now.newMegabytes - before.newMegabytes}});
    before = now;
  }
  trace("Frames", {{"count", count},
                   {"late", lateOnes},
                   {"tooLate", tooLateOnes},
                   {"longest", longest},
                   {"seconds", (before.milliseconds - start.milliseconds) / 1e3}});
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"frames", "SECONDS",
      "traces each frame for which the game works longer than 8 ms, and how many there were", frames}});
}  // namespace
}  // namespace DevTools
