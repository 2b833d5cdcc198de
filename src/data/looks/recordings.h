#pragma once
#include <string>
#include <vector>

#include "engine/fields/fields.h"

// What art/make has recorded, how loud and how important it is, and what a street sounds like.
namespace data {
struct Recording {
  FreeText name, group;
  int takes = 1;  // name_1, name_2 and so on; with one take the name alone
  float seconds = 0, loudness = 0;
  bool loops = false;
  WORDS(name)
  FIELDS(name, group, takes, seconds, loudness, loops)
};
const std::vector<Recording>& allRecordings();
std::string takeOf(const Recording&, int take);         // from 0: "hit_1"
const Recording* findRecording(std::string_view clip);  // "hit_2" is a take of "hit"; none if there is none

// The file says what each column means.
struct SoundLevel {
  FreeText name;
  float volume = 0;
  int priority = 128, most = 32, all = 32;
  float gap = 0, ducks = 0;
  float besideBoss = 0;  // decibels more while a boss fights
  bool climbs = false, varies = false;
  WORDS(name)
  FIELDS(name, volume, priority, most, all, gap, ducks, besideBoss, climbs, varies)
};
const SoundLevel& levelOf(const Recording&);  // its own line, else its group's

struct SoundPlace {
  FreeText mood;
  FreeText music, place, hour;      // recordings: the walk's music, and two beds beside it
  std::vector<FreeText> sometimes;  // now and then, one after the other
  WORDS(mood)
  FIELDS(mood, music, place, hour, sometimes)
};
const SoundPlace* soundsOf(std::string_view mood);  // none if nothing is known of it
}  // namespace data
