#pragma once
#include <string>
#include <vector>

#include "engine/fields/fields.h"

// Every sound has a name, and content/Sounds/names.txt says what it plays.
namespace data {
enum class AudioSourceType : int;
using SoundKey = Name<"sound type">;  // in content

// The code knows the members of AudioSourceType. All others, as those of a monster, get a number of their own
// when they are first asked for.
AudioSourceType soundNamed(std::string_view name);  // none without a name
std::string_view nameOfSound(AudioSourceType);

struct Recordings {
  std::vector<SoundName> clips;  // each time the next one plays
  float pitch = 1;
  bool loops = false;
};
const Recordings& recordingsOf(AudioSourceType);  // without clips if nothing is to be heard
}  // namespace data
