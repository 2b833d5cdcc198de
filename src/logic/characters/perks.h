#pragma once
#include <functional>

#include "data/config/perks.h"
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Every perk that works for a character: of a boss his own, of a helper its own, and for the player's
// monsters those that the squad wears.
void forEachPerk(const CharacterInstance&, const std::function<void(const PerkInstance&)>&);

int getPerkInstanceCount(const CharacterInstance&, data::PerkType);
float getGenericModifierForPerkType(const CharacterInstance&, data::PerkType);  // their sum
// In a list of the caller's own: what a perk starts may ask for perks again.
std::vector<const PerkInstance*> getPerkInstancesOfType(const CharacterInstance&, data::PerkType);

bool hasConditionImmunity(const CharacterInstance&, data::CharacterCondition);
// Of the skill types that bosses use, in seconds.
float getSkillCooldown(const CharacterInstance&, data::SkillType);
}  // namespace GameLogic
