#pragma once
#include <string>
#include <string_view>

#include "data/characters/prefabs.h"

namespace data {
enum class AudioSourceType : int;
}  // namespace data

// Each monster has its own sounds. They are named after it, such as SfxGameplay_RabbitHit. Other characters
// have none of these.
namespace PlayerView {
// Returns a sound of this monster; `what` is "Step", "Hit", "Skill_01" and so on. UNSPECIFIED if the
// character is no monster.
data::AudioSourceType monsterSound(data::CharacterPrefab, std::string_view what);

void PlayMonsterSfxVox(const std::string& monsterId);  // the roar on the monster's profile screen
// Plays the monster's cheer in the fight. If that cheer still plays, it starts again.
void PlayMonsterVictory(data::CharacterPrefab);
// Plays the monster's fanfare: when a summon brings the monster, and when it cheers in a menu, for example
// after a level-up.
void PlayMonsterVictoryUi(data::CharacterPrefab);
}  // namespace PlayerView
