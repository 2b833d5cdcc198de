#include "ui/hud/turbo_click.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TurboClick)

namespace {
void stopHum() {
  if (Binder::AudioSystem) Binder::AudioSystem->stopAudioSources(data::AudioSourceType::SfxUi_UpgradeLoop);
}
}  // namespace

void TurboClick::begin() {
  ClickCounter = 0;
  m_nextTurboClickTime = clock().unscaledTime + INITIAL_DELAY;
  playSound(data::AudioGroupType::SfxGrpUi_UpgradeSquad);
  TurboClickActivated(true);
}

void TurboClick::pause() {
  if (std::exchange(m_nextTurboClickTime, 0) == 0) return;
  stopHum();
  if (ClickCounter > 1) playSound(data::AudioSourceType::SfxUi_UpgradeRelease);
  TurboClickActivated(false);
}

bool TurboClick::pressed(const Touch& touch) {
  ClickCounter = 0;
  m_dragging = interactable;
  if (m_dragging) begin();
  return Button::pressed(touch);
}
bool TurboClick::released(const Touch& touch) {
  pause();
  m_dragging = false;
  return Button::released(touch);
}
// Ignores the click at the end of a long press that has used up the player's money. Otherwise, the button
// would shake because he cannot pay.
bool TurboClick::clicked(const Touch& touch) {
  return (ClickCounter > 0 && !interactable) || Button::clicked(touch);
}
void TurboClick::entered(const Touch& touch) {
  Button::entered(touch);
  if (m_dragging && m_nextTurboClickTime == 0) begin();
}
void TurboClick::left(const Touch& touch) {
  Button::left(touch);
  if (m_dragging) pause();
}
void TurboClick::disabled() {
  pause();
  m_dragging = false;
  Button::disabled();
}

// Buys again each time that the interval is over while the button is held down, but at most once per frame.
void TurboClick::update() {
  Button::update();
  const double now = clock().unscaledTime;
  // Buy nothing while the player cannot pay. If his finger stays on the button, buying goes on as soon as he
  // can.
  if (m_dragging && !interactable) return stopHum();
  if (!m_dragging || m_nextTurboClickTime == 0 || now < m_nextTurboClickTime) return;
  if (Binder::AudioSystem)
    Binder::AudioSystem->playSfxIfNotAlreadyPlaying(data::AudioSourceType::SfxUi_UpgradeLoop);
  OnClick();
  ++ClickCounter;
  m_nextTurboClickTime =
      now + std::max(CLICK_INTERVAL + CLICK_INTERVAL_MODIFICATON_PER_CLICK * float(ClickCounter),
                     CLICK_INTERVAL_MIN);
}
}  // namespace PlayerView
