#pragma once
#include "data/enums/audio_source_type.h"
#include "engine/system/token.h"

namespace PlayerView {
// A screen's own music. Once it closes, what was heard before comes back: that of the story, of a hunt or of
// a boss. Unless something else has begun meanwhile.
class ScreenMusic {
 public:
  ScreenMusic() = default;
  ScreenMusic(const ScreenMusic&) = delete;
  ~ScreenMusic() { stop(); }
  void play(data::AudioSourceType);
  void stop();

 private:
  data::AudioSourceType m_playing{}, m_before{};
};

// Silence before something large. What was heard before comes back, unless other music has begun meanwhile or
// the squad leaves for good.
Token noMusic();
}  // namespace PlayerView
