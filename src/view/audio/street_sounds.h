#pragma once
#include <array>

#include "data/looks/recordings.h"
#include "engine/scene/component.h"
#include "engine/sound/audio_source.h"
#include "engine/system/random.h"

namespace GameLogic {
struct DealtDamage;
}

namespace PlayerView {
// Returns the music and sounds that fit the current street's light and sky; null if there are none, as
// between two runs.
const data::SoundPlace* soundsOfRun();

// Plays the background sounds of the city, and now and then a single sound, such as a dog or a bell.
class StreetSounds : public Component {
  struct Bed {
    Ref<AudioSource> source, last;  // `source` plays now, `last` fades out
  };

  void created() override;
  void enabled() override;
  void update() override;
  void play(Bed&, const std::string& recording) const;
  void playDueOccasionalSound(const data::SoundPlace&);
  void onDealtDamage(const GameLogic::DealtDamage&) { m_lastBlow = clock().time; }

  std::array<Bed, 2> m_beds;
  Random m_chance{4};                     // not gameRandom(): what is heard must not change the fight
  double m_nextCall = 0, m_lastBlow = 0;  // in the time of Clock::time
  size_t m_call = 0;
};
}  // namespace PlayerView
