#pragma once
#include <functional>

#include "data/config/perks.h"
#include "logic/characters/character.h"
#include "logic/characters/character_instance.h"

namespace data {
enum class PerkType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
// Whoever has perks: a character, or what lists some, such as a piece of equipment or a runestone. Of a boss
// and of a helper their own perks count, for the player's monsters those that the squad wears and those of
// the runestones that the player has chosen.
struct PerkHolder {
  const CharacterInstance* character = nullptr;
  const PerkContainer* perks = nullptr;

  PerkHolder(const CharacterInstance& one) : character(&one) {}
  PerkHolder(const PerkContainer& list) : perks(&list) {}
};
void forEachPerk(PerkHolder, const std::function<void(const PerkInstance&)>&);

int getPerkInstanceCount(PerkHolder, data::PerkType);
float getGenericModifierForPerkType(PerkHolder, data::PerkType);  // their sum
// In a list of the caller's own: what a perk starts may ask for perks again.
std::vector<const PerkInstance*> getPerkInstancesOfType(PerkHolder, data::PerkType);

// Those of a pet that work at this level.
PerkContainer unlockedPerks(const std::vector<Character::GatedPerk>&, int rank);
// The sum of their modifiers, for whom the catalogue may have ranges.
float getGenericModifierForPerkType(const std::vector<Character::GatedPerk>&, int rank, data::PerkType,
                                    std::string_view pet);
const PerkInstance* getPerkInstanceForLevel(const std::vector<Character::GatedPerk>&, int rank);  // or none

// ---- what they come to, by what they change: shares that are added to 1. 0 if there is no such perk
float getBaseStatModifier(PerkHolder, data::BaseStatProperty);
float getSkillDamageModifier(PerkHolder, data::SkillType);
float getSkillCooldownModifier(PerkHolder, data::SkillType);
int getSkillExtraCharges(PerkHolder, data::SkillType);
// Against characters of a type, and what those bring
float getCharacterTypeDamageModifier(PerkHolder, data::CharacterType);
float getCharacterTypeArmorModifier(PerkHolder, data::CharacterType);
float getCharacterTypeXpModifier(PerkHolder, data::CharacterType);
float getCharacterTypeCoinModifier(PerkHolder, data::CharacterType);
double GetCoreBonusFactor(const CharacterInstance&, data::BaseStatProperty);  // by upgrades

bool hasConditionImmunity(PerkHolder, data::CharacterCondition);
bool hasSkillInvulnerability(PerkHolder, data::SkillType);
// The runestone that shows on a skill: the last to unlock of those that it has; NONE without one.
data::PerkType getVisualRunestonePerkType(const CharacterInstance&, data::SkillType);
// For how many seconds those whom it calls stay; 0: they do not leave
float getLimitedLifetimeForSummon(const CharacterInstance& owner, const Character& summoned);
// Of the skill types that bosses use, in seconds.
float getSkillCooldown(const CharacterInstance&, data::SkillType);
}  // namespace GameLogic
