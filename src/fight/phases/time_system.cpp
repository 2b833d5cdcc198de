#include "fight/phases/time_system.h"

#include <algorithm>

#include "data/config/ui.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/active_dungeon.h"
#include "online/server_error_popup.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"

namespace GameLogic {
namespace {
// The speed of time during a pause. Not 0, so that components can divide by the length of a frame.
constexpr double FROZEN_TIMESCALE = 0.001;
constexpr double GAMEPLAY_SLOWDOWN_TIMESCALE = 0.7;
constexpr int TUTORIAL_TIME_SLOWDOWN_FRAME_COUNT = 12;
constexpr int slowdownEntryFrames = 3;
constexpr double slowdownEntryScale = 0.7;

// Returns the speed of time in the next frame. It falls by 1 / `frameCount` with each call, but not below
// `minTimescale`.
double advanceSlowdown(int& frames, int frameCount, double minTimescale) {
  frames = std::min(frames + 1, frameCount);
  return std::max(1 - double(frames) / frameCount, minTimescale);
}

// Keeps `held` on as long as the returned token lives. Raises `toggled` when `held` goes on or off.
Token holdAndNotify(Switch& held, const Event<bool>& toggled) {
  const bool begins = !held.on();
  const auto hold = std::make_shared<Token>(held.hold());
  if (begins) toggled(true);
  // Capture a copy of `held`, because the token can outlive the original. All copies of a Switch share one
  // state.
  return Token([hold, held, &toggled] {
    hold->release();
    if (!held.on()) toggled(false);
  });
}
}  // namespace

Token TimeSystem::pause(PauseType type) {
  return holdAndNotify(m_pauses[type], gameplayEvents().PauseToggled);
}
void TimeSystem::togglePause() { m_isPaused = m_isPaused ? Token() : pause(PauseType::Default); }

Token TimeSystem::gameplaySlowdown() {
  return holdAndNotify(m_menu, gameplayEvents().GameplayTimeSlowdownToggled);
}

bool TimeSystem::isPausedBy(PauseType type) const {
  // RequestManager pauses the game through serverErrorPause(), not through TimeSystem::pause().
  if (type == PauseType::RequestManager) return online::serverErrorPause().on();
  return m_pauses[type].on();
}

bool TimeSystem::paused() const {
  return online::serverErrorPause().on() ||
         std::ranges::any_of(m_pauses, [](auto& reason) { return reason.second.on(); });
}

void TimeSystem::gameplaySlowdownTemp(double seconds, double scale) {
  if (m_slowdownLeft <= 0) m_slowdownFrames = 0;
  m_slowdownLeft = seconds;
  m_slowdownScale = scale;
}

void TimeSystem::update() {
  const auto run = activeRun();
  if (run && run->CurrentGameplayState == GameplayState::ACTION) m_gameTime += clock().delta;
  setTimescale(advanceTimescale());
}

void TimeSystem::disabled() { setTimescale(1); }

double TimeSystem::advanceTimescale() {
  if (paused()) return FROZEN_TIMESCALE;
  if (m_tutorial.on())
    return advanceSlowdown(m_tutorialFrames, TUTORIAL_TIME_SLOWDOWN_FRAME_COUNT, FROZEN_TIMESCALE);
  m_tutorialFrames = 0;
  if (m_menu.on()) {
    return advanceSlowdown(m_menuFrames, App::ConfigUi::MENU_TIME_TIME_SLOWDOWN_FRAME_COUNT,
                           GAMEPLAY_SLOWDOWN_TIMESCALE);
  }
  m_menuFrames = 0;
  if (m_slowdownLeft <= 0) return m_speedCheatTargetTimescale;
  if (++m_slowdownFrames <= slowdownEntryFrames) return slowdownEntryScale;
  m_slowdownLeft -= clock().unscaledDelta;
  return m_slowdownScale;
}

void TimeSystem::setTimescale(double scale) {
  if (scale == clock().scale) return;
  gameplayEvents().TimescaleChangeStarted(static_cast<float>(scale));
  scene().clock.scale = scale;
  gameplayEvents().TimescaleChanged(static_cast<float>(scale));
}
}  // namespace GameLogic
