#include "engine/loop/loop.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/device/application.h"
#include "engine/formats/dates.h"
#include "engine/system/ending.h"

namespace {
using Real = std::chrono::steady_clock;
// The game's default date when it is started with a script or a seed: 2026-01-01, in seconds since 1970.
constexpr double repeatableStart = 1767225600;
// The most seconds that the program waits for unfinished saves before it ends.
constexpr double longestFarewell = 5;
constexpr double loadingFrame = 1.0 / 120;  // length of a short frame in seconds: see raisedFrameRate()
// If the clock moves by more seconds than this between two frames, the computer has probably slept, or its
// clock was set.
constexpr double minClockJump = 10;
}  // namespace

double& calendarOffset() {
  static double ahead = 0;
  return ahead;
}

Switch& raisedFrameRate() {
  static Switch isLoading;
  return isLoading;
}

Loop::Loop(Scene& scene, const Options& options)
    : m_scene(scene),
      m_options(options),
      m_isEven(options.isRunRepeatable() || options.headless || options.speed > 0),
      m_startUtc(options.utc.value_or(options.isRunRepeatable() ? repeatableStart : systemTime())),
      m_ahead(m_startUtc - systemTime()),
      m_onPaused(application().paused.connect([this](bool away) { m_isAway = away; })) {
  m_scene.clock.utc = m_startUtc;
}

double Loop::utc() const {
  return (m_isEven ? m_startUtc + m_scene.clock.unscaledTime : systemTime() + m_ahead) + calendarOffset();
}

// Returns the real time that a frame should take, in seconds. 0 means as little as possible.
double Loop::secondsPerFrame() const {
  if (m_options.speed > 0) return frameLength / m_options.speed;
  return m_options.headless ? 0 : frameLength;
}

// Treats a clock jump like a return from the background: code that depends on the date then updates itself.
void Loop::handleClockJump() {
  if (m_isEven || m_isAway || std::abs(utc() - m_scene.clock.utc) < minClockJump) return;
  application().paused(true);
  m_scene.clock.utc = utc();
  application().paused(false);
}

void Loop::frame(double seconds) {
  // Set the time before reading window events: listeners compute from it how long the app was away.
  m_scene.clock.utc = utc();
  for (auto& ask : beforeFrame) ask();
  const auto asked = Real::now();
  const auto isSettled = [](auto& settled) { return settled(); };
  while (m_options.framesWaitForServer() && !std::ranges::all_of(settled, isSettled)) {
    if (Real::now() - asked > std::chrono::seconds(30))
      // Go on without the server's answers: if one never came, the game would hang here.
      break;
    std::this_thread::sleep_for(std::chrono::microseconds(200));
    for (auto& ask : beforeFrame) ask();
  }
  m_scene.frame(seconds);
}

int Loop::run() {
  const StopRequest isAskedToEnd(true);
  const double length = secondsPerFrame();
  auto before = Real::now();
  auto due = before;
  while (!application().ends) {
    const auto now = Real::now();
    const double passed = std::chrono::duration<double>(now - before).count();
    before = now;
    // If a signal has asked the program to end, end the game as if its window were closed: then everything is
    // saved.
    if (isAskedToEnd) application().quit();
    m_scene.clock.holds = m_isAway;
    if (m_isAway && !application().unfinishedSaves.on()) {
      m_scene.clock.utc = utc();
      // One of these functions reads the window's events, and so notices that the app is back.
      for (auto& ask : beforeFrame) ask();
      std::this_thread::sleep_for(std::chrono::duration<double>(frameLength));
      continue;
    }
    handleClockJump();
    frame(m_isEven ? frameLength : std::max(passed, 0.001));
    if (m_options.seconds > 0 && m_scene.clock.unscaledTime >= m_options.seconds - 1e-6) application().quit();
    if (length > 0) {
      const double toNext = !m_isEven && raisedFrameRate().on() ? loadingFrame : length;
      // Limit how far `due` can lie in the past. Otherwise a long frame would be followed by many short ones.
      due = std::max(due + std::chrono::duration_cast<Real::duration>(std::chrono::duration<double>(toNext)),
                     Real::now() - std::chrono::milliseconds(100));
      std::this_thread::sleep_until(due);
    }
  }
  finish();
  return application().exitCode;
}

// Announces the end of the program, and runs frames until everything is saved, for 5 seconds at most.
void Loop::finish() {
  m_scene.clock.holds = true;
  application().paused(true);
  application().quitting();
  const auto start = Real::now();
  while (application().unfinishedSaves.on() &&
         Real::now() - start < std::chrono::duration<double>(longestFarewell)) {
    const auto before = Real::now();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const bool keepsTime = secondsPerFrame() > 0 && !m_options.isRunRepeatable();
    frame(keepsTime ? std::chrono::duration<double>(Real::now() - before).count() : frameLength);
  }
  m_scene.clock.holds = false;
}
