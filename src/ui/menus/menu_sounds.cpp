#include "ui/menus/menu_sounds.h"

#include "data/enums/audio_source_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "ui/menus/menu_system.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::MenuContentType, data::MenuType;
using Snapshot = AudioMixerSnapshotType;

void MenuSounds::enabled() {
  on(viewEvents().MenuOpens, &MenuSounds::onOpens);
  on(viewEvents().MenuChanged, &MenuSounds::onChanged);
}

void MenuSounds::onOpens(const MenuPlace& place) {
  AudioSystem& audio = *Binder::AudioSystem;
  audio.IsMenuOpen = place.menu != MenuType::NONE;
  if (audio.ActiveSnapshot() == Snapshot::KnockedDown) return;
  const bool hasCeremony = Binder::System<MenuSystem>->menuTypeInActiveStack(MenuType::RewardCeremonyMenu);
  if (audio.IsMenuOpen && !hasCeremony) {
    if (place.menu == MenuType::FullscreenAdMenu) return audio.transitionToSnapshot(Snapshot::Muted, 0);
    const bool isFanfare =
        audio.numberOfSfxAudioSourcePlaying(data::AudioSourceType::Music_JingleVictory) > 0;
    // Who sets the volume wants to hear the fight.
    const bool isOptions = place.content == MenuContentType::OptionsContent;
    if (isFanfare && !isOptions) return;
    if (isOptions)
      return audio.transitionToSnapshot(Snapshot::Gameplay, AudioSystem::FADE_DURATION_AGGRESSIVE);
  }
  audio.transitionToSnapshot(audio.IsMenuOpen ? Snapshot::Menu : Snapshot::Gameplay,
                             AudioSystem::FADE_DURATION_AGGRESSIVE);
}
}  // namespace PlayerView
