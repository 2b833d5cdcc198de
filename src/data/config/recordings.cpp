#include "data/config/recordings.h"

#include <algorithm>
#include <optional>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
// A line of content/Sounds/names.txt, which says how it is read.
struct Naming {
  static constexpr std::string_view table = "Sounds/names";
  FreeText sounds;
  std::vector<FreeText> recordings;
  float pitch = 1;
  WORDS(sounds, recordings)
  FIELDS(sounds, recordings, pitch)
};
struct Recorded {
  static constexpr std::string_view table = "Sounds/sounds";
  FreeText name, group;
  int takes = 1;
  float seconds = 0, loudness = 0;
  bool loops = false;
  WORDS(name)
  FIELDS(name, group, takes, seconds, loudness, loops)
};
const bool described = describeTable<Naming>(Naming::table) && describeTable<Recorded>(Recorded::table);

// What the first * stands for; none if the name does not fit.
std::optional<std::string> fit(std::string_view name, std::string_view pattern) {
  const size_t star = pattern.find('*');
  if (star == pattern.npos) return name == pattern ? std::optional("") : std::nullopt;
  if (!name.starts_with(pattern.substr(0, star))) return {};
  name.remove_prefix(star);
  pattern.remove_prefix(star + 1);
  for (size_t length = 1; length <= name.size() && std::isalpha(uint8_t(name[length - 1])); ++length) {
    if (fit(name.substr(length), pattern)) return lowerCase(name.substr(0, length));
  }
  return {};
}

class RecordingNames {
 public:
  Recordings of(std::string_view sound) const {
    const std::string_view stem = sound.substr(0, sound.find_last_not_of("0123456789") + 1);
    const std::string number(sound.substr(stem.size()));
    for (auto& line : m_lines) {
      if (const auto letters = fit(sound, line.sounds)) return play(line, *letters, {});
      if (const auto letters = fit(stem, line.sounds)) {
        return play(line, *letters, number.empty() ? std::nullopt : std::optional(std::stoi(number)));
      }
    }
    return {};
  }

 private:
  Recordings play(const Naming& line, std::string_view letters, std::optional<int> number) const {
    Recordings result{.pitch = line.pitch};
    for (std::string name : line.recordings) {
      if (const size_t star = name.find('*'); star != name.npos) name.replace(star, 1, letters);
      const auto recorded = std::ranges::find(m_recorded, name, &Recorded::name);
      const int takes = recorded == m_recorded.end() ? 1 : recorded->takes;
      result.loops |= recorded != m_recorded.end() && recorded->loops;
      for (int take = 1; take <= takes; ++take) {
        if (number && (*number - 1) % takes != take - 1) continue;
        result.clips.push_back(takes == 1 ? name : name + "_" + std::to_string(take));
      }
    }
    return result;
  }

  std::vector<Naming> m_lines = resources().table<Naming>(Naming::table);
  std::vector<Recorded> m_recorded = resources().table<Recorded>(Recorded::table);
};
}  // namespace

const Recordings& recordingsOf(AudioSourceType sound) {
  static const auto recordings = [] {
    const RecordingNames names;
    std::vector<Recordings> recordings(namesOf(AudioSourceType{}).back().second + 1);
    for (auto& [name, number] : namesOf(AudioSourceType{})) recordings[number] = names.of(name);
    return recordings;
  }();
  return recordings.at(size_t(sound));
}
}  // namespace data
