#pragma once
#include <array>

#include "data/looks/recordings.h"
#include "engine/scene/component.h"
#include "engine/sound/audio_source.h"
#include "engine/system/random.h"

namespace PlayerView {
// What the district sounds like in its light; none between two runs, and in a light that has no sounds.
const data::SoundPlace* placeOfRun();

// The city when nobody fights: the place, the hour, and now and then a dog, a horn or a bell. They change
// with the light.
class StreetSounds : public Component {
  struct Bed {
    Ref<AudioSource> source, last;  // the second one fades away
  };

  void created() override;
  void update() override;
  void play(Bed&, const std::string& recording) const;
  void callSometimes(const data::SoundPlace&);

  std::array<Bed, 2> m_beds;
  Random m_chance{4};  // its own: what is heard changes nothing in the fight
  double m_nextCall = 0;
  size_t m_call = 0;
};
}  // namespace PlayerView
