#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class Skill;

struct Blow {
  double amount = 0;
  bool critted = false;
  data::DamageType damageType{};
  data::SkillType fromSkill{};  // NONE for an ordinary attack; only that can be dodged
  Ref<Skill> skill = {};
};

// Damages the target, unless it dodges or is protected. A target without hit points is dead when this
// returns. Nothing else may take the last hit point: the character would go on standing there until the next
// blow.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
void CmdGainHp(CharacterInstance&, double amount, bool silent);
// For healing by skills, buffs and perks. The longer a boss fight lasts, the less it heals.
void CmdHeal(CharacterInstance&, double amount, bool silent);
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);  // after `delay` seconds of real time

// Returns the damage of one melee attack. It is critical by chance, or always with `forceCrit`.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// Damage all enemies around the character, and return how many that has killed. CleaveOnHit() is the splash
// damage of a blow, FootstepHit() that of a step.
int CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
int FootstepHit(CharacterInstance& source);
}  // namespace GameLogic
