#include "data/config/audio.h"

#include "data/enums/audio_category_type.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"

namespace App::ConfigAudio {
using namespace data;
namespace {
AudioCategoryType categoryOf(std::string_view sound) {
  if (sound == "UNSPECIFIED") return AudioCategoryType::UNSPECIFIED;
  if (sound.starts_with("Music_Jingle")) return AudioCategoryType::SfxUi;
  if (sound.starts_with("Music_") || sound.starts_with("SfxBerserk_Music_")) return AudioCategoryType::Music;
  if (sound.starts_with("Atmos_")) return AudioCategoryType::Ambience;
  if (sound.starts_with("SfxGameplay_") || sound.starts_with("SfxBerserk_"))
    return AudioCategoryType::SfxGameplay;
  return AudioCategoryType::SfxUi;
}

// What the sounds of a group are called before their numbers.
std::string soundsOf(std::string_view group) {
  static const std::pair<std::string_view, std::string_view> words[] = {
      {"SfxGrp", "Sfx"}, {"FootStep", "Step"}, {"UpgradeSquad", "Upgrade"}, {"Pips", "Pip"}};
  std::string name(group);
  for (auto [word, instead] : words) {
    if (const size_t at = name.find(word); at != name.npos) name.replace(at, word.size(), instead);
  }
  if (name.ends_with("Attack")) name.replace(name.size() - 6, 6, "Swing");
  return name;
}
}  // namespace

AudioCategoryType AudioCategory(AudioSourceType sound) {
  static const auto categories = [] {
    std::vector<AudioCategoryType> categories(namesOf(AudioSourceType{}).back().second + 1);
    for (auto& [name, number] : namesOf(AudioSourceType{})) categories[number] = categoryOf(name);
    return categories;
  }();
  return categories.at(size_t(sound));
}

const std::vector<AudioSourceType>& SFX_AUDIO_GROUP(AudioGroupType group) {
  static const auto groups = [] {
    std::vector<std::vector<AudioSourceType>> groups;
    for (auto& [group, number] : namesOf(AudioGroupType{})) {
      const std::string name = soundsOf(group);
      auto& sounds = groups.emplace_back();
      for (auto& [sound, value] : namesOf(AudioSourceType{})) {
        const size_t letters = sound.find_last_not_of("0123456789") + 1;
        if (letters < sound.size() && sound.substr(0, letters) == name)
          sounds.push_back(AudioSourceType(value));
      }
    }
    return groups;
  }();
  return groups.at(size_t(group));
}
}  // namespace App::ConfigAudio
