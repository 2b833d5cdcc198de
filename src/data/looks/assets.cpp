#include "data/looks/assets.h"

#include <algorithm>
#include <map>
#include <optional>
#include <stdexcept>

#include "data/characters/prefabs.h"
#include "data/enums/audio_source_type.h"
#include "data/enums/growing.h"
#include "data/looks/recordings.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/content/pattern.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
constexpr std::string_view effectNames = "Effects/names", soundNames = "Sounds/names";

// The file says how it is read.
struct SoundNaming {
  FreeText sounds;
  std::vector<FreeText> recordings;
  float pitch = 1;
  WORDS(sounds, recordings)
  FIELDS(sounds, recordings, pitch)
};
const bool described = describeTable<SoundNaming>(soundNames) && describeTable<EffectLook>(effectNames);

class RecordingNames {
 public:
  Recordings of(std::string_view sound) const {
    const size_t letters = sound.find_last_not_of("0123456789") + 1;
    const std::string number(sound.substr(letters));
    for (auto& line : m_lines) {
      if (const auto star = fit(sound.substr(0, letters), line.sounds)) {
        return play(line, *star, number.empty() ? std::nullopt : std::optional(std::stoi(number)));
      }
      if (fit(sound, line.sounds)) return play(line, {}, {});
    }
    return {};
  }

 private:
  // `number` chooses among the takes; without one all of them play.
  Recordings play(const SoundNaming& line, std::string_view star, std::optional<int> number) const {
    Recordings result{.clips = {}, .pitch = line.pitch};
    for (std::string name : line.recordings) {
      if (const size_t at = name.find('*'); at != name.npos) name.replace(at, 1, lowerCase(star));
      const Recording* recording = findBy(allRecordings(), &Recording::name, name);
      if (!recording) throw std::runtime_error(std::string(soundNames) + ": there is no recording " + name);
      result.loops |= recording->loops;
      for (int take = 0; take < recording->takes; ++take) {
        if (number && (*number - 1) % recording->takes != take) continue;
        result.clips.push_back(takeOf(*recording, take));
      }
    }
    return result;
  }

  std::vector<SoundNaming> m_lines = resources().table<SoundNaming>(soundNames);
};

// make(name) for each member, by its number.
template <class Enum, class Make>
auto forEachMember(const Make& make) {
  const EnumNames& members = namesOf(Enum{});
  std::vector<decltype(make(members[0].first))> all(members.back().second + 1);
  for (auto& [name, number] : members) all[number] = make(name);
  return all;
}
}  // namespace

const Recordings& recordingsOf(AudioSourceType sound) {
  static const auto recordings = forEachMember<AudioSourceType>(
      [names = RecordingNames()](std::string_view name) { return names.of(name); });
  return recordings.at(size_t(sound));
}

const EffectLook& lookOf(EffectType type) {
  static const auto lines = resources().table<EffectLook>(effectNames);
  static const auto looks = forEachMember<EffectType>([](std::string_view name) {
    const auto line =
        std::ranges::find_if(lines, [&](const EffectLook& l) { return bool(fit(name, l.types)); });
    return line == lines.end() ? EffectLook() : *line;
  });
  return looks.at(size_t(type));
}

std::string templateOf(CharacterPrefab character) {
  const auto folder = [&] {
    switch (kindOf(character)) {
      case CharacterKind::Monster: return "Prefabs/Monsters/";
      case CharacterKind::Defender: return "Prefabs/Enemies/";
      case CharacterKind::Boss: return "Prefabs/Bosses/";
      case CharacterKind::Pet: return "Prefabs/Pets/";
      case CharacterKind::Other: return "JDW/Prefabs/Characters/";
    }
    return "";
  }();
  return folder + std::string(nameOf(character));
}

// The rules measure the body that the picture shows: HeroRoot  scale=1.1  :Model Models/Defenders/general
const CharacterLook* lookOf(CharacterPrefab character) {
  static std::map<CharacterPrefab, std::optional<CharacterLook>> looks;
  const auto [look, isNew] = looks.try_emplace(character);
  const Node* lines = isNew ? resources().lines(templateOf(character)) : nullptr;
  const Node* body = lines ? lines->find(Node::Line, "HeroRoot") : nullptr;
  const Node* model = body ? body->find(Node::Part, "Model") : nullptr;
  if (model && !model->words().empty()) {
    const Node* scale = body->find(Node::Pair, "scale");
    look->second = {plain(model->words()[0].value), scale ? std::stof(plain(scale->value)) : 1};
  }
  return look->second ? &*look->second : nullptr;
}
}  // namespace data
