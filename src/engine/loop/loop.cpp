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
constexpr double longestFarewell = 5;
constexpr double longestFrame = 10;  // of the calendar
}  // namespace

double& calendarOffset() {
  static double ahead = 0;
  return ahead;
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

// How long real time takes for one frame; 0 as fast as possible.
double Loop::length() const {
  if (m_options.speed > 0) return frameLength / m_options.speed;
  return m_options.headless ? 0 : frameLength;
}

// A computer has slept with the game open, or its clock was set: as if the game had been put away meanwhile.
// Whoever keeps a time hears of it by that.
void Loop::handleClockJump() {
  if (m_isEven || m_isAway || std::abs(utc() - m_scene.clock.utc) < longestFrame) return;
  application().paused(true);
  m_scene.clock.utc = utc();
  application().paused(false);
}

void Loop::frame(double seconds) {
  m_scene.clock.utc = utc();  // who is told that the game is back asks how long it was away
  for (auto& ask : beforeFrame) ask();
  const auto asked = Real::now();
  const auto isSettled = [](auto& settled) { return settled(); };
  while (m_options.waitsForAnswers() && !std::ranges::all_of(settled, isSettled)) {
    if (Real::now() - asked > std::chrono::seconds(30))
      break;  // somebody waits for what cannot come without a frame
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
    if (isAskedToEnd) application().quit();  // like the closed window: everything is saved
    m_scene.clock.holds = m_isAway;
    if (m_isAway && !application().unfinished.on()) {
      m_scene.clock.utc = utc();
      for (auto& ask : beforeFrame) ask();  // one of them hears that it is back
      std::this_thread::sleep_for(std::chrono::duration<double>(frameLength));
      continue;
    }
    handleClockJump();
    frame(m_isEven ? frameLength : std::max(passed, 0.001));
    if (m_options.seconds > 0 && m_scene.clock.unscaledTime >= m_options.seconds - 1e-6) application().quit();
    if (length > 0) {
      due = std::max(
          due + std::chrono::duration_cast<Real::duration>(std::chrono::duration<double>(length)),
          Real::now() - std::chrono::milliseconds(100));  // after a long frame it does not race to catch up
      std::this_thread::sleep_until(due);
    }
  }
  finish();
  return application().exitCode;
}

// The end is a pause first: profile and settings are saved, while the fight stands still.
void Loop::finish() {
  m_scene.clock.holds = true;
  application().paused(true);
  application().quitting();
  const auto start = Real::now();
  while (application().unfinished.on() &&
         Real::now() - start < std::chrono::duration<double>(longestFarewell)) {
    const auto before = Real::now();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const bool keepsTime = length() > 0 && !m_options.repeatable();
    frame(keepsTime ? std::chrono::duration<double>(Real::now() - before).count() : frameLength);
  }
  m_scene.clock.holds = false;
}
