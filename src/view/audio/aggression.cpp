#include "view/audio/aggression.h"

#include "data/characters/limits.h"
#include "data/characters/prefabs.h"
#include "data/enums/audio_group_type.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioGroupType;

namespace {
constexpr int AggroAudioThinning = 4, maxAtOnce = 2;

// Returns the shouts of a character with this template; UNSPECIFIED if it is not the template of a defender.
AudioGroupType AggroAudioGroupType(data::CharacterPrefab who) {
  if (kindOf(who) != data::CharacterKind::Defender) return {};
  return data::sharedRowIdOf(who) == "Soldier" ? AudioGroupType::SfxGameplay_Soldier_Vocalisation
                                               : AudioGroupType::SfxGameplay_CombatJeep_Vocalisation;
}
}  // namespace

void playAggro(const GameLogic::CharacterInstance& character) {
  const AudioGroupType group = AggroAudioGroupType(character.Prefab());
  if (group == AudioGroupType::UNSPECIFIED || !Binder::AudioSystem) return;
  const int playing = Binder::AudioSystem->numberOfSfxAudioGroupPlaying(group);
  if (!character.IsBoss && cosmeticRandom().whole(0, playing + AggroAudioThinning) != 0) return;
  const float voice = character.IsBoss ? 0.6f : 1;
  Binder::AudioSystem->playSfxGrpLimitPolyphony(group, maxAtOnce,
                                                {.DelayMax = 0.2f,
                                                 .PitchMin = 0.9f * voice,
                                                 .PitchMax = 1.1f * voice,
                                                 .VolumeMultiplier = character.IsBoss ? 1.33f : 1,
                                                 .FixedWorldPt = character.position()});
}
}  // namespace PlayerView
