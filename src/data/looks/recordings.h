#pragma once
#include <string>
#include <vector>

#include "engine/fields/fields.h"

// The game's sound recordings, how loud they are, and which of them play in the background.
namespace data {
struct Recording {
  FreeText name, group;
  int takes = 1;  // number of variants, in the files name_1, name_2 and so on; 1: a single file called `name`
  float seconds = 0, loudness = 0;
  bool loops = false;
  WORDS(name)
  FIELDS(name, group, takes, seconds, loudness, loops)
};
const std::vector<Recording>& allSoundRecordings();
// Returns the name of a sound file without its ending: "hit_1" for take 0, or "hit" if it is the only take.
std::string soundClipName(const Recording&, int take);
// Returns the recording to which a sound file belongs: "hit" for the file "hit_2". Null if there is none.
const Recording* findRecording(std::string_view clip);

// A row of Sounds/levels. The beginning of that file explains the columns.
struct SoundRules {
  FreeText name;
  float volume = 0, besideBoss = 0;  // decibels that are added to the recording, also in a boss fight
  int priority = 128, most = 32, all = 32;
  float gap = 0, ducks = 0;
  bool climbs = false, varies = false;
  WORDS(name)
  FIELDS(name, volume, besideBoss, priority, most, all, gap, ducks, climbs, varies)
};
// Returns the row of the recording. If it has none, returns the row of its group, or else default values.
const SoundRules& soundRulesOf(const Recording&);

struct SoundPlace {
  FreeText mood;
  // Names of recordings: the music, sounds of the place, and sounds of the time of day.
  FreeText music, place, hour;
  std::vector<FreeText> later;      // music that takes turns with `music` if the player stays for long
  std::vector<FreeText> sometimes;  // single sounds such as a barking dog, played in turn with long pauses
  WORDS(mood)
  FIELDS(mood, music, later, place, hour, sometimes)
};
const SoundPlace* ambientSoundsOf(std::string_view mood);  // null if this mood has no sounds
}  // namespace data
