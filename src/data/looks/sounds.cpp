#include "data/looks/sounds.h"

#include <deque>
#include <map>
#include <optional>
#include <stdexcept>

#include "data/enums/audio_source_type.h"
#include "data/looks/recordings.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/pattern.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
constexpr std::string_view soundNames = "Sounds/names";

// A row of the file Sounds/names. The first lines of that file explain the format.
struct SoundNaming {
  FreeText sounds;
  std::vector<FreeText> recordings;
  float pitch = 1;
  WORDS(sounds, recordings)
  FIELDS(sounds, recordings, pitch)

  void checkContent() const {
    for (auto& name : recordings) {
      if (name.find('*') == name.npos && !findBy(allSoundRecordings(), &Recording::name, name))
        throw std::runtime_error("there is no recording " + name);
    }
  }
};

class RecordingNames {
 public:
  Recordings of(std::string_view sound) const {
    const size_t letters = sound.find_last_not_of("0123456789") + 1;
    const std::string number(sound.substr(letters));
    for (auto& line : m_lines) {
      Recordings recordings;
      if (const auto star = matchPattern(sound.substr(0, letters), line.sounds))
        recordings =
            recordingsFor(line, *star, number.empty() ? std::nullopt : std::optional(std::stoi(number)));
      else if (matchPattern(sound, line.sounds))
        recordings = recordingsFor(line, {}, {});
      if (!recordings.clips.empty()) return recordings;
    }
    return {};
  }

 private:
  // Returns the sound files for `line`: all variants of each recording or, if `number` is set, one variant.
  // `star` replaces a * in the recordings' names.
  Recordings recordingsFor(const SoundNaming& line, std::string_view star, std::optional<int> number) const {
    Recordings result{.clips = {}, .pitch = line.pitch};
    for (std::string name : line.recordings) {
      if (const size_t at = name.find('*'); at != name.npos) name.replace(at, 1, lowerCase(star));
      const Recording* recording = findBy(allSoundRecordings(), &Recording::name, name);
      if (!recording) continue;
      result.loops |= recording->loops;
      for (int take = 0; take < recording->takes; ++take) {
        if (number && (*number - 1) % recording->takes != take) continue;
        result.clips.push_back(soundClipName(*recording, take));
      }
    }
    return result;
  }

  std::vector<SoundNaming> m_lines = resources().table<SoundNaming>(soundNames);
};

const RecordingNames& recordingNames() {
  static const RecordingNames names;
  return names;
}

struct Sounds {
  std::deque<std::string> names;
  std::map<std::string_view, AudioSourceType> numbers;

  Sounds() {
    for (auto& [name, number] : namesOf(AudioSourceType{})) add(name);
  }
  AudioSourceType add(std::string_view name) {
    const auto number = AudioSourceType(names.size());
    numbers.emplace(names.emplace_back(name), number);
    return number;
  }
};
Sounds& sounds() {
  static Sounds all;
  return all;
}

const bool registeredAtStart = registerTableToCheck<SoundNaming>(soundNames) &&
                               registerNameCheck(SoundKey::referencedKind(), [](auto name) {
                                 return !recordingNames().of(name).clips.empty();
                               });
// Registers the sounds that the code uses, so that the content check reports those that the content lacks.
const bool codesSoundsRegistered = [] {
  for (auto& [name, number] : namesOf(AudioSourceType{})) {
    if (number)
      registerNeededName({SoundKey::referencedKind(), std::string(name)}, std::source_location::current());
  }
  return true;
}();
}  // namespace

AudioSourceType soundNamed(std::string_view name) {
  if (name.empty()) return {};
  const auto found = sounds().numbers.find(name);
  return found == sounds().numbers.end() ? sounds().add(name) : found->second;
}

std::string_view nameOfSound(AudioSourceType sound) { return sounds().names.at(size_t(sound)); }

const Recordings& recordingsOf(AudioSourceType sound) {
  static std::map<AudioSourceType, Recordings> known;
  const auto [found, isNew] = known.try_emplace(sound);
  if (isNew) found->second = recordingNames().of(nameOfSound(sound));
  return found->second;
}
}  // namespace data
