#include "ui/ceremonies/video.h"

#include <cmath>

#include "engine/scene/scene.h"
#include "platform/device/network_state.h"
#include "ui/openings/popups.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(FullscreenAd)

bool isVideoAvailable() {
  return platform::networkState().CurrentState() == platform::NetworkState::Status::Online;
}

// It lies over whatever offers it.
Routine<bool> watchVideo() {
  const menus::Video video;
  co_await showAbove(video);
  co_return *video.watched;
}

void FullscreenAd::onPreShow() {
  m_ends = clock().unscaledTime + length;
  if (Binder::AudioSystem) m_quiet = Binder::AudioSystem->AdPlays.hold();
}

void FullscreenAd::onCleanup() {
  m_shown = {};
  m_quiet.release();
}

void FullscreenAd::update() {
  if (m_ends == 0) return;  // somebody only looks at the screen
  const double left = std::max(0.0, m_ends - clock().unscaledTime);
  Fill->fill = float(1 - left / length);
  Seconds->text = std::to_string(int(std::ceil(left)));
  if (left > 0) return;
  *m_shown.watched = true;
  _Close();  // refused while it still opens
}
}  // namespace PlayerView
