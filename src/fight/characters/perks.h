#pragma once
#include <functional>

#include "data/config/perks.h"
#include "fight/characters/character_instance.h"
#include "player/characters/character.h"

namespace data {
enum class PerkType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
class Reward;

// Lets functions take either a character or a list of perks, such as the perks of an item.
struct ICharacterStatModifier {
  const CharacterInstance* character = nullptr;
  const PerkContainer* perks = nullptr;

  ICharacterStatModifier(const CharacterInstance& one) : character(&one) {}
  ICharacterStatModifier(const PerkContainer& list) : perks(&list) {}
};
void forEachPerk(ICharacterStatModifier, const std::function<void(const PerkInstance&)>&);

int getPerkInstanceCount(ICharacterStatModifier, data::PerkType);
// Returns the sum of the modifiers of all perks of this type, with the bonus for evolved items.
float getGenericModifierForPerkType(ICharacterStatModifier, data::PerkType);

namespace CharacterStatModifierUtil {
// Returns all perks of this type, in a new list.
std::vector<const PerkInstance*> GetPerkInstancesOfType(ICharacterStatModifier, data::PerkType);
// Returns the factor by which CoreBonus… perks raise health, damage per hit or skill damage. Other stats: 1.
double GetCoreBonusFactor(const CharacterInstance&, data::BaseStatProperty);
}  // namespace CharacterStatModifierUtil

// Returns the perks of a pet that work at this level.
PerkContainer unlockedPerks(const std::vector<Character::GatedPerk>&, int level);
// Returns the sum of the modifiers of a pet's perks of one type at this level. Nothing uses this yet.
float getGenericModifierForPerkType(const std::vector<Character::GatedPerk>&, int level, data::PerkType,
                                    std::string_view pet);
// Returns the pet's perk that starts to work at exactly this level; null if there is none. Only tests use
// this yet.
const PerkInstance* getPerkInstanceForLevel(const std::vector<Character::GatedPerk>&, int level);

// ---- Bonuses of all perks, added up
using BonusShare = float;  // 0.2 means 20 % more
BonusShare getBaseStatModifier(ICharacterStatModifier, data::BaseStatProperty);
BonusShare getSkillDamageModifier(ICharacterStatModifier, data::SkillType);
BonusShare getSkillCooldownModifier(ICharacterStatModifier, data::SkillType);
// Returns how many charges the perks add to the skill.
int getSkillExtraCharges(ICharacterStatModifier, data::SkillType);
// The next four functions return the bonus for damage, armour, experience or coins in fights with one type of
// character.
BonusShare getCharacterTypeDamageModifier(ICharacterStatModifier, data::CharacterType opponentType);
BonusShare getCharacterTypeArmorModifier(ICharacterStatModifier, data::CharacterType opponentType);
BonusShare getCharacterTypeXpModifier(ICharacterStatModifier, data::CharacterType opponentType);
BonusShare getCharacterTypeCoinModifier(ICharacterStatModifier, data::CharacterType opponentType);

// ---- Other effects of perks
// Adds the coins that perks bring for watching videos. Call it before the player is shown what a video
// brings.
void addPerkCoinsForVideo(Reward&);
bool hasConditionImmunity(ICharacterStatModifier, data::CharacterCondition);
bool hasSkillInvulnerability(ICharacterStatModifier, data::SkillType);
// Returns the perk of the runestone that changes the look of this skill; `NONE` if no runestone does.
data::PerkType getVisualRunestonePerkType(const CharacterInstance&, data::SkillType);
// Returns how many seconds a summoned helper stays; 0: no limit.
float getLimitedLifetimeForSummon(const CharacterInstance& owner, const Character& summoned);
// Returns how many seconds a boss with BossCasterAiBehaviour waits between two uses of its skill. For the
// cooldowns of other skills, see the class Skill.
float getSkillCooldown(const CharacterInstance&, data::SkillType);
}  // namespace GameLogic
