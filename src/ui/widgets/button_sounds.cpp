#include "ui/widgets/button_sounds.h"

#include "data/enums/audio_source_type.h"
#include "ui/widgets/super_button.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(ButtonClickSfx)
DEFINE_COMPONENT(ButtonSfx)

void ButtonClickSfx::enabled() {
  if (const auto button = object().findHere<Button>()) on(button->onClick, &ButtonClickSfx::onClick);
}

void ButtonClickSfx::onClick() {
  using enum data::AudioSourceType;
  switch (m_sfxType) {
    case SfxType::Default: return playSound(SfxUi_ButtonGeneric);
    case SfxType::Tab: return playSound(SfxUi_ButtonTab);
    case SfxType::Collect: return playSound(SfxUi_CollectButton);
  }
}

void ButtonSfx::enabled() {
  if (const auto button = object().findHere<SuperButton>()) on(button->onClick, &ButtonSfx::onClick);
}

void ButtonSfx::onClick() { playSound(m_audioSourceType); }
}  // namespace PlayerView
