#include "ui/widgets/turbo_click.h"

#include <algorithm>

#include "core/root/binder.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "engine/screens/repeated_click.h"
#include "engine/screens/touch_input.h"
#include "player/commands/deal.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TurboClick)

namespace {
void stopHum() {
  if (Binder::AudioSystem) Binder::AudioSystem->stopAudioSources(data::AudioSourceType::SfxUi_UpgradeLoop);
}
}  // namespace

void TurboClick::created() { m_button = object().findHere<Button>(); }

// Returns after how many seconds the button clicks again: counted from when the player pressed it, then from
// its last click.
double TurboClick::untilNextClick() const {
  return ClickCounter == 0
             ? INITIAL_DELAY
             : std::max(CLICK_INTERVAL + CLICK_INTERVAL_MODIFICATON_PER_CLICK * float(ClickCounter),
                        CLICK_INTERVAL_MIN);
}

void TurboClick::begin() {
  ClickCounter = 0;
  m_nextTurboClickTime = clock().unscaledTime + untilNextClick();
  playSound(data::AudioGroupType::SfxGrpUi_UpgradeSquad);
  TurboClickActivated(true);
}

void TurboClick::pause() {
  if (std::exchange(m_nextTurboClickTime, 0) == 0) return;
  stopHum();
  if (ClickCounter > 1) playSound(data::AudioSourceType::SfxUi_UpgradeRelease);
  TurboClickActivated(false);
}

bool TurboClick::pressed(const Touch&) {
  ClickCounter = 0;
  m_dragging = m_button->canReact();
  m_action = m_button->actionVersion();
  if (m_dragging) begin();
  return false;
}

bool TurboClick::released(const Touch&) {
  pause();
  m_dragging = false;
  return false;
}
void TurboClick::entered(const Touch&) {
  if (m_dragging && m_nextTurboClickTime == 0) begin();
}
void TurboClick::left(const Touch&) {
  if (m_dragging) pause();
}
void TurboClick::disabled() { stopRepeating(); }

void TurboClick::stopRepeating() {
  // Lifting the finger must buy nothing either, even if the button has been hidden and shown again meanwhile.
  if (m_dragging && App::Binder::Touch) App::Binder::Touch->skipClickOn(object());
  pause();
  m_dragging = false;
}

// Clicks the button each time that the interval is over while it is held down, but at most once per frame.
void TurboClick::update() {
  if (!m_dragging) return;
  if (m_button->actionVersion() != m_action) return stopRepeating();
  // If the player has used up his money, the click at the end of the long press must not make the button
  // shake.
  if (ClickCounter > 0 && !m_button->interactable) App::Binder::Touch->skipClickOn(object());
  // Buy nothing while the player cannot pay. If his finger stays on the button, buying goes on as soon as he
  // can.
  if (!m_button->interactable) return stopHum();
  const double now = clock().unscaledTime;
  if (m_nextTurboClickTime == 0 || now < m_nextTurboClickTime || GameLogic::isPurchaseRunning()) return;
  if (Binder::AudioSystem)
    Binder::AudioSystem->playSfxIfNotAlreadyPlaying(data::AudioSourceType::SfxUi_UpgradeLoop);
  ++ClickCounter;
  m_nextTurboClickTime = now + untilNextClick();
  repeatClick(*m_button);
  if (m_button->actionVersion() != m_action) stopRepeating();
  OnClick();
}
}  // namespace PlayerView
