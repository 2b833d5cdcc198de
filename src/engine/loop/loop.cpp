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
constexpr double repeatableStart = 1767225600;  // 2026-01-01
// Seconds to wait for unfinished saves when the program ends.
constexpr double longestFarewell = 5;
constexpr double loadingFrame = 1.0 / 120;  // seconds
constexpr double longestFrame = 10;         // seconds; a larger step of the calendar counts as a jump
}  // namespace

double& calendarOffset() {
  static double ahead = 0;
  return ahead;
}

Switch& shortFrames() {
  static Switch isLoading;
  return isLoading;
}

Loop::Loop(Scene& scene, const Options& options)
    : m_scene(scene),
      m_options(options),
      m_isEven(options.repeatable() || options.headless || options.speed > 0),
      m_startUtc(options.utc.value_or(options.repeatable() ? repeatableStart : systemTime())),
      m_ahead(m_startUtc - systemTime()),
      m_onPaused(application().paused.connect([this](bool away) { m_isAway = away; })) {
  m_scene.clock.utc = m_startUtc;
}

double Loop::utc() const {
  return (m_isEven ? m_startUtc + m_scene.clock.unscaledTime : systemTime() + m_ahead) + calendarOffset();
}

// Returns the real time that a frame should take, in seconds; 0: as little as possible.
double Loop::length() const {
  if (m_options.speed > 0) return frameLength / m_options.speed;
  return m_options.headless ? 0 : frameLength;
}

// If the calendar has jumped, because the computer has slept or its clock was set, tells everybody that the
// app was in the background and is back. Code that depends on the calendar then updates itself.
void Loop::handleClockJump() {
  if (m_isEven || m_isAway || std::abs(utc() - m_scene.clock.utc) < longestFrame) return;
  application().paused(true);
  m_scene.clock.utc = utc();
  application().paused(false);
}

void Loop::frame(double seconds) {
  // Before the events: when the app is back, listeners compute from this how long it was away.
  m_scene.clock.utc = utc();
  for (auto& ask : beforeFrame) ask();
  const auto asked = Real::now();
  const auto isSettled = [](auto& settled) { return settled(); };
  while (m_options.waitsForAnswers() && !std::ranges::all_of(settled, isSettled)) {
    if (Real::now() - asked > std::chrono::seconds(30))
      break;  // go on: some answer cannot come without another frame
    std::this_thread::sleep_for(std::chrono::microseconds(200));
    for (auto& ask : beforeFrame) ask();
  }
  m_scene.frame(seconds);
}

int Loop::run() {
  const StopRequest isAskedToEnd(true);
  const double length = this->length();
  auto before = Real::now();
  auto due = before;
  while (!application().ends) {
    const auto now = Real::now();
    const double passed = std::chrono::duration<double>(now - before).count();
    before = now;
    if (isAskedToEnd) application().quit();  // as if the window were closed: everything is saved
    m_scene.clock.holds = m_isAway;
    if (m_isAway && !application().unfinishedSaves.on()) {
      m_scene.clock.utc = utc();
      for (auto& ask : beforeFrame) ask();  // one of them notices that the app is back
      std::this_thread::sleep_for(std::chrono::duration<double>(frameLength));
      continue;
    }
    handleClockJump();
    frame(m_isEven ? frameLength : std::max(passed, 0.001));
    if (m_options.seconds > 0 && m_scene.clock.unscaledTime >= m_options.seconds - 1e-6) application().quit();
    if (length > 0) {
      const double toNext = !m_isEven && shortFrames().on() ? loadingFrame : length;
      due = std::max(
          due + std::chrono::duration_cast<Real::duration>(std::chrono::duration<double>(toNext)),
          Real::now() - std::chrono::milliseconds(100));  // a long frame is not followed by many short ones
      std::this_thread::sleep_until(due);
    }
  }
  finish();
  return application().exitCode;
}

// Ends the program as if the app went into the background: profile and settings are saved, while game time
// stands still.
void Loop::finish() {
  m_scene.clock.holds = true;
  application().paused(true);
  application().quitting();
  const auto start = Real::now();
  while (application().unfinishedSaves.on() &&
         Real::now() - start < std::chrono::duration<double>(longestFarewell)) {
    const auto before = Real::now();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const bool keepsTime = length() > 0 && !m_options.repeatable();
    frame(keepsTime ? std::chrono::duration<double>(Real::now() - before).count() : frameLength);
  }
  m_scene.clock.holds = false;
}
