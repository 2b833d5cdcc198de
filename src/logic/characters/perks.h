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

// ---- what they come to, by what they change: shares that are added to 1. 0 if there is no such perk
float getBaseStatModifier(const CharacterInstance&, data::BaseStatProperty);
float getSkillDamageModifier(const CharacterInstance&, data::SkillType);
float getSkillCooldownModifier(const CharacterInstance&, data::SkillType);
int getSkillExtraCharges(const CharacterInstance&, data::SkillType);
// Against characters of a type, and what those bring
float getCharacterTypeDamageModifier(const CharacterInstance&, data::CharacterType);
float getCharacterTypeArmorModifier(const CharacterInstance&, data::CharacterType);
float getCharacterTypeXpModifier(const CharacterInstance&, data::CharacterType);
float getCharacterTypeCoinModifier(const CharacterInstance&, data::CharacterType);
double GetCoreBonusFactor(const CharacterInstance&, data::BaseStatProperty);  // by upgrades

bool hasConditionImmunity(const CharacterInstance&, data::CharacterCondition);
bool hasSkillInvulnerability(const CharacterInstance&, data::SkillType);
// The runestone that shows on a skill: the last to unlock of those that it has; NONE without one.
data::PerkType getVisualRunestonePerkType(const CharacterInstance&, data::SkillType);
// For how many seconds those whom it calls stay; 0: they do not leave
float getLimitedLifetimeForSummon(const CharacterInstance& owner, const Character& summoned);
// Of the skill types that bosses use, in seconds.
float getSkillCooldown(const CharacterInstance&, data::SkillType);
}  // namespace GameLogic
