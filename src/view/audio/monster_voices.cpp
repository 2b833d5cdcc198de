#include "view/audio/monster_voices.h"

#include "data/characters/prefabs.h"
#include "data/enums/audio_source_type.h"
#include "data/looks/sounds.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioSourceType, data::CharacterPrefab;

namespace {
AudioSourceType voiceOf(std::string_view before, CharacterPrefab prefab, std::string_view after) {
  if (kindOf(prefab) != data::CharacterKind::Monster) return {};
  return data::soundNamed(std::string(before) + std::string(nameOf(prefab)) + std::string(after));
}

void restartSound(AudioSourceType sound, const PlaybackParameters& how = {}) {
  if (!Binder::AudioSystem || sound == AudioSourceType::UNSPECIFIED) return;
  Binder::AudioSystem->stopAudioSources(sound);
  Binder::AudioSystem->playSfx(sound, how);
}

CharacterPrefab monsterOf(const std::string& id) {
  const CharacterPrefab prefab = data::prefabOf(id);
  return kindOf(prefab) == data::CharacterKind::Monster ? prefab : CharacterPrefab::UNSPECIFIED;
}
}  // namespace

AudioSourceType monsterSound(CharacterPrefab prefab, std::string_view what) {
  return voiceOf("SfxGameplay_", prefab, what);
}

AudioSourceType bossSound(CharacterPrefab prefab, std::string_view what) {
  return data::soundNamed("SfxGameplay_" + std::string(nameOf(prefab)) + "Boss" + std::string(what));
}

void PlayMonsterSfxVox(const std::string& monsterId) {
  playSound(voiceOf("SfxUi_", monsterOf(monsterId), "Vox"));
}
void PlayMonsterVictory(CharacterPrefab prefab) {
  constexpr float besideFanfare = 0.6f;  // factor for the volume: the fanfare must be heard above the cheer
  restartSound(monsterSound(prefab, "Cheer"), {.VolumeMultiplier = besideFanfare});
}
void PlayMonsterVictoryUi(CharacterPrefab prefab, float volume) {
  restartSound(voiceOf("SfxUi_RewardMonsterNew", prefab, ""), {.VolumeMultiplier = volume});
}
}  // namespace PlayerView
