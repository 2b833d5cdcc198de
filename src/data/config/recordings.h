#pragma once
#include <vector>

#include "data/enums/sounds.h"

namespace data {
// What a sound plays: recordings below content/Sounds, each time the next one.
struct Recordings {
  std::vector<SoundName> clips;
  float pitch = 1;
  bool loops = false;
};
const Recordings& recordingsOf(AudioSourceType);
}  // namespace data
