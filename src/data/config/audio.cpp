#include "data/config/audio.h"

#include "data/enums/audio_category_type.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"

namespace App::ConfigAudio {
using namespace data;
namespace {
AudioCategoryType categoryOf(std::string_view sound) {
  if (sound == "UNSPECIFIED") return AudioCategoryType::UNSPECIFIED;
  if (sound.starts_with("Music_Jingle")) return AudioCategoryType::SfxUi;
  if (sound.starts_with("Music_") || sound.starts_with("SfxBerserk_Music_")) return AudioCategoryType::Music;
  if (sound.starts_with("Atmos_")) return AudioCategoryType::Ambience;
  if (sound.starts_with("SfxGameplay_") || sound.starts_with("SfxGrpGameplay_") ||
      sound.starts_with("SfxBerserk_"))
    return AudioCategoryType::SfxGameplay;
  return AudioCategoryType::SfxUi;
}

// Returns what the names of a group's sounds have in common: all but the numbers at their ends.
std::string soundNamePrefix(std::string_view group) {
  static const std::pair<std::string_view, std::string_view> words[] = {
      {"SfxGrp", "Sfx"}, {"UpgradeSquad", "Upgrade"}, {"Pips", "Pip"}};
  std::string name(group);
  for (auto [word, instead] : words) {
    if (const size_t at = name.find(word); at != name.npos) name.replace(at, word.size(), instead);
  }
  return name;
}
}  // namespace

AudioCategoryType AudioCategory(AudioSourceType sound) { return categoryOf(nameOfSound(sound)); }

std::vector<AudioSourceType> SFX_AUDIO_GROUP(AudioGroupType group) {
  if (group == AudioGroupType::UNSPECIFIED) return {};
  const std::string name = soundNamePrefix(nameOf(group));
  std::vector<AudioSourceType> sounds;
  for (size_t take = 1; take <= recordingsOf(soundNamed(name)).clips.size(); ++take)
    sounds.push_back(soundNamed(name + std::to_string(take)));
  return sounds;
}

bool isInAudioGroup(AudioSourceType sound, AudioGroupType group) {
  const std::string_view name = nameOfSound(sound);
  return name.substr(0, name.find_last_not_of("0123456789") + 1) == soundNamePrefix(nameOf(group));
}
}  // namespace App::ConfigAudio
