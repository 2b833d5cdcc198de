#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"
#include "fight/phases/application_pause.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
Mixer& AudioSystem::mixer() const { return soundPlayerOf(scene()).mixer; }

void AudioSystem::transitionToSnapshot(AudioMixerSnapshotType target, float duration) {
  if (target == AudioMixerSnapshotType::UNSPECIFIED || target == m_activeSnapshot) return;
  trace("Mixer", {{"snapshot", nameOf(target)}, {"seconds", duration}});
  mixer().blendTo(nameOf(target), duration);
  m_activeSnapshot = target;
}

void AudioSystem::onPaused(bool away) {
  if (GameLogic::SystemsShouldReactToApplicationPause()) start(pause(away));
}

Routine<> AudioSystem::pause(bool away) {
  co_await until([this] { return !AdPlays.on(); });
  if (away == isInBackground()) co_return;
  if (away) {
    m_snapshotPriorToPause = m_activeSnapshot;
    transitionToSnapshot(AudioMixerSnapshotType::Muted, 0);
    soundPlayerOf(scene()).present();  // mute at once: no frame runs while the app is in the background
  } else {
    transitionToSnapshot(std::exchange(m_snapshotPriorToPause, {}), FADE_DURATION_AGGRESSIVE);
  }
}
}  // namespace PlayerView
