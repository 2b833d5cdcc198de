#include "ui/ceremonies/video.h"

#include <cmath>

#include "engine/scene/scene.h"
#include "platform/device/network_state.h"
#include "ui/menus/menu_system.h"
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
  const auto menus = Binder::System<MenuSystem>;
  co_await until([menus] { return !menus->InTransition(); });
  const RoutineHandle opens = menus->transitionToMenu(video.menu, video.content, video);
  co_await opens;
  co_await menus->waitForMenuToBeClosed(video.menu);
  co_return *video.watched;
}

void FullscreenAd::onPreShow(const std::any& parameter) {
  m_shown = std::any_cast<menus::Video>(parameter);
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
