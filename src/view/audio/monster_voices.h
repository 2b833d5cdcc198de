#pragma once
#include <string>
#include <string_view>

#include "data/characters/prefabs.h"

namespace data {
enum class AudioSourceType : int;
}  // namespace data

// Plays the sounds of monsters. A sound's name contains that of its monster, such as SfxGameplay_RabbitHit.
namespace PlayerView {
// Returns the monster's sound for `what`, such as "Hit" or "Skill_01"; UNSPECIFIED if there is none.
data::AudioSourceType monsterSound(data::CharacterPrefab, std::string_view what);
// Returns the sound that only this boss, a monster or a machine, makes when it "Charges" a skill, "Reels"
// because the player has interrupted that skill, "Flinches" because it loses parts, or "Falls". Only machines
// have a sound for their fall: a monster has its cry.
data::AudioSourceType bossSound(data::CharacterPrefab, std::string_view what);

void PlayMonsterSfxVox(const std::string& monsterId);  // the roar on the monster's profile screen
// Plays the monster's cheer in the fight. If that cheer still plays, it starts again.
void PlayMonsterVictory(data::CharacterPrefab);
// Plays the monster's roar on a screen, for example after a summon or a level-up. `volume` is a factor.
void PlayMonsterVictoryUi(data::CharacterPrefab, float volume = 1);
}  // namespace PlayerView
