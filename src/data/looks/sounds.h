#pragma once
#include <string>
#include <vector>

#include "engine/fields/fields.h"

// Every sound has a name. content/Sounds/names.txt says which recordings it plays.
namespace data {
enum class AudioSourceType : int;
using SoundKey = Name<"sound type">;  // the name of a sound, as a field in content

// Returns the sound's AudioSourceType. Sounds that are no members of that enum get new values.
AudioSourceType soundNamed(std::string_view name);  // UNSPECIFIED if the name is empty
std::string_view nameOfSound(AudioSourceType);

struct Recordings {
  std::vector<SoundName> clips;  // file names of the sound's recordings; a sound effect plays them in turn
  float pitch = 1;
  bool loops = false;
};
// Returns the recordings that a sound plays. If the sound is silent, `clips` is empty.
const Recordings& recordingsOf(AudioSourceType);
}  // namespace data
