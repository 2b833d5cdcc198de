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

// Plays the sound in `m_audioSourceType` when the SuperButton on the same object is clicked. If the player
// can hold the button down to buy repeatedly (TurboClick), the sound plays as soon as he touches it: he would
// otherwise hear nothing until the first purchase.
class ButtonSfx : public Component {
 public:
  data::AudioSourceType m_audioSourceType = data::AudioSourceType::SfxUi_ButtonGeneric;
  WORDS(m_audioSourceType)
  FIELDS(m_audioSourceType)

 private:
  void enabled() override;
  void onClick();
  void onHeld(bool begins);
  COMPONENT(ButtonSfx)
};
}  // namespace PlayerView
