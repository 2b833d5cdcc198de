// The command "frames" measures how much processor time the game needs for each frame.
#include <algorithm>
#include <ctime>
#include <sys/resource.h>

#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"

namespace DebugView {
namespace {
// Milliseconds of processor time. A frame that takes longer than this counts as late, or as too late.
constexpr double late = 8, tooLate = 16;

// How much processor time and new memory this thread has used since it began.
struct Work {
  // Memory is measured, too, because the first use of new memory is often what takes most of the time.
  double milliseconds, newMegabytes;
};
Work threadWorkSoFar() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  rusage used;
  getrusage(RUSAGE_THREAD, &used);
  return {double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6, double(used.ru_minflt) * 4096 / 1e6};
}

// The command "frames 600" measures frames for 600 s, and writes to the trace which ones take too long.
Routine<> measureAndTraceFrames(Ref<Script> script, ScriptLine line) {
  const double end = script->clock().unscaledTime + line.numberAt(1, "seconds");
  int count = 0, lateOnes = 0, tooLateOnes = 0;
  double longest = 0;
  co_await frameEnd();
  const Work start = threadWorkSoFar();
  Work before = start;
  while (script->clock().unscaledTime < end) {
    co_await frameEnd();
    const Work now = threadWorkSoFar();
    const double worked = now.milliseconds - before.milliseconds;
    ++count;
    lateOnes += worked > late;
    tooLateOnes += worked > tooLate;
    longest = std::max(longest, worked);
    // Write late frames to the trace, after the events of the same frame: these can explain the delay.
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
[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"frames", "SECONDS",
                  "writes to the trace each frame for which the game works over 8 ms, and their number",
                  measureAndTraceFrames}});
}  // namespace
}  // namespace DebugView
