#pragma once
#include <string>
#include <vector>

#include "engine/fields/fields.h"

// The game's recordings, how loud they are, and the sounds of each street.
namespace data {
struct Recording {
  FreeText name, group;
  int takes = 1;  // number of variants, each in a file of its own
  float seconds = 0, loudness = 0;
  bool loops = false;
  WORDS(name)
  FIELDS(name, group, takes, seconds, loudness, loops)
};
const std::vector<Recording>& allSoundRecordings();
// Returns the name of a take's file without its ending, such as "hit_1" for take 0.
std::string clipNameOfTake(const Recording&, int take);
// Returns the recording to which a sound file belongs; null if there is none.
const Recording* findRecording(std::string_view clip);

// A row of Sounds/levels. The beginning of that file explains the columns.
struct SoundLevel {
  FreeText name;
  float volume = 0;
  int priority = 128, most = 32, all = 32;
  float gap = 0, ducks = 0;
  float besideBoss = 0;  // decibels added to the sound's volume during a boss fight; below 0: quieter
  bool climbs = false, varies = false;
  WORDS(name)
  FIELDS(name, volume, priority, most, all, gap, ducks, besideBoss, climbs, varies)
};
// Returns the level of the recording, or else of its group, or else the default.
const SoundLevel& levelOf(const Recording&);

struct SoundPlace {
  FreeText mood;
  // Names of recordings: the music, sounds of the place, and sounds of the time of day.
  FreeText music, place, hour;
  std::vector<FreeText> sometimes;  // single sounds such as a barking dog, played in turn with long pauses
  WORDS(mood)
  FIELDS(mood, music, place, hour, sometimes)
};
const SoundPlace* ambientSoundsOf(std::string_view mood);  // null if this mood has no sounds
}  // namespace data
