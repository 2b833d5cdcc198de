#pragma once
#include <string>
#include <string_view>

#include "data/characters/prefabs.h"

namespace data {
enum class AudioSourceType : int;
}  // namespace data

// Each monster has its own steps, blows and cries, named after it. Whoever is none has none of them.
namespace PlayerView {
data::AudioSourceType monsterSound(data::CharacterPrefab,
                                   std::string_view what);  // "Step", "Hit", "Skill_01"

void PlayMonsterSfxVox(const std::string& monsterId);  // a roar on its page
// Once more from the beginning, if it still sounds.
void PlayMonsterVictory(data::CharacterPrefab);
void PlayMonsterVictoryUi(data::CharacterPrefab);  // as when it is new
}  // namespace PlayerView
