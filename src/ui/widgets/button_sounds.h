#pragma once
#include "data/enums/audio_source_type.h"
#include "engine/screens/controls.h"

// Components that play a sound when the button on the same object is clicked.
namespace PlayerView {
class ButtonClickSfx : public Component {
 public:
  ENUM_MEMBER(SfxType, Default, Tab, Collect)
  SfxType m_sfxType{};
  WORDS(m_sfxType)
  FIELDS(m_sfxType)

 private:
  void enabled() override;
  void onClick();
  COMPONENT(ButtonClickSfx)
};

// Plays the sound in `m_audioSourceType` when the SuperButton on the same object is clicked.
class ButtonSfx : public Component {
 public:
  data::AudioSourceType m_audioSourceType = data::AudioSourceType::SfxUi_ButtonGeneric;
  WORDS(m_audioSourceType)
  FIELDS(m_audioSourceType)

 private:
  void enabled() override;
  void onClick();
  COMPONENT(ButtonSfx)
};
}  // namespace PlayerView
