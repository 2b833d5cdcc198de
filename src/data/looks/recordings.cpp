#include "data/looks/recordings.h"

#include <stdexcept>

#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
constexpr std::string_view recordings = "Sounds/sounds", levels = "Sounds/levels", places = "Sounds/places";

const bool registeredAtStart = registerTableToCheck<Recording>(recordings) &&
                               registerTableToCheck<SoundRules>(levels) &&
                               registerTableToCheck<SoundPlace>(places);
}  // namespace

const std::vector<Recording>& allSoundRecordings() {
  static const auto all = resources().table<Recording>(recordings);
  return all;
}

std::string soundClipName(const Recording& recording, int take) {
  const std::string name = recording.name;
  return recording.takes == 1 ? name : name + "_" + std::to_string(take + 1);
}

const Recording* findRecording(std::string_view clip) {
  if (const auto* whole = findBy(allSoundRecordings(), &Recording::name, clip)) return whole;
  const size_t letters = clip.find_last_not_of("0123456789") + 1;
  if (letters < 2 || letters == clip.size() || clip[letters - 1] != '_') return nullptr;
  return findBy(allSoundRecordings(), &Recording::name, clip.substr(0, letters - 1));
}

const SoundRules& soundRulesOf(const Recording& recording) {
  static const auto all = resources().table<SoundRules>(levels);
  for (auto* name : {&recording.name, &recording.group}) {
    if (const auto* rules = findBy(all, &SoundRules::name, *name)) return *rules;
  }
  static const SoundRules plain;
  return plain;
}

const SoundPlace* ambientSoundsOf(std::string_view mood) {
  static const auto all = resources().table<SoundPlace>(places);
  return findBy(all, &SoundPlace::mood, mood);
}
}  // namespace data
