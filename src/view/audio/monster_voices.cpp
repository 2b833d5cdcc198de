#include "view/audio/monster_voices.h"

#include "data/characters/prefabs.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/audio_source_type.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioGroupType, data::AudioSourceType, data::CharacterPrefab;

namespace {
template <class Sound>
Sound soundOf(std::string_view before, CharacterPrefab prefab, std::string_view after) {
  if (kindOf(prefab) != data::CharacterKind::Monster) return {};
  // Two names of one monster are in use.
  const bool isRobo = prefab == CharacterPrefab::RoboDino;
  const std::string_view family = !isRobo                    ? nameOf(prefab)
                                  : before == "SfxGameplay_" ? "Robo"
                                  : after == "Vox"           ? "Robodino"
                                                             : "RoboDino";
  const auto find = [&](std::string_view whose) {
    return enumValue(namesOf(Sound{}), std::string(before) + std::string(whose) + std::string(after));
  };
  // Who has no voice of his own yet borrows one, so that nobody is mute.
  const auto own = find(family);
  return Sound(own ? *own : find("Dino").value_or(0));
}

void again(AudioSourceType sound) {
  if (!Binder::AudioSystem || sound == AudioSourceType::UNSPECIFIED) return;
  Binder::AudioSystem->stopAudioSources(sound);
  Binder::AudioSystem->playSfx(sound);
}

CharacterPrefab monsterOf(const std::string& id) {
  const CharacterPrefab prefab = data::prefabOf(id);
  return kindOf(prefab) == data::CharacterKind::Monster ? prefab : CharacterPrefab::UNSPECIFIED;
}
}  // namespace

AudioGroupType monsterGroup(CharacterPrefab prefab, std::string_view what) {
  return soundOf<AudioGroupType>("SfxGameplay_", prefab, what);
}
AudioSourceType monsterSound(CharacterPrefab prefab, std::string_view what) {
  return soundOf<AudioSourceType>("SfxGameplay_", prefab, what);
}

void PlayMonsterSfxVox(const std::string& monsterId) {
  sound(soundOf<AudioSourceType>("SfxUi_", monsterOf(monsterId), "Vox"));
}
void PlayMonsterVictory(CharacterPrefab prefab) { again(monsterSound(prefab, "Cheer")); }
void PlayMonsterVictoryUi(CharacterPrefab prefab) {
  again(soundOf<AudioSourceType>("SfxUi_RewardMonsterNew", prefab, ""));
}
}  // namespace PlayerView
