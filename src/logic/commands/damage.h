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
  // The kind of skill that deals the damage. NONE: no skill does, and the target can dodge.
  data::SkillType fromSkill{};
  Ref<Skill> skill = {};
};

// Damages the target, unless it dodges or is protected, or the attacker is dead. If the target's hit points
// reach 0, it dies before this function returns. Take hit points away only with this function: CmdGainHp()
// with a negative amount would leave the target alive with 0 hit points until the next blow.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
void CmdGainHp(CharacterInstance&, double amount, bool silent);
// Heals by this amount. In a long boss fight healing becomes weaker, and at last has no effect. Skills, buffs
// and perks use this function.
void CmdHeal(CharacterInstance&, double amount, bool silent);
// Adds hit points after `delay` seconds of real time.
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);

// Returns the damage of one melee attack. It is critical by chance, or always with `forceCrit`.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// Damage the enemies near the character, and return how many this has killed. CleaveOnHit() is the splash
// damage of a blow: it leaves out `mainTarget`. FootstepHit() is the damage of a step: it leaves out bosses.
int CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
int FootstepHit(CharacterInstance& source);
}  // namespace GameLogic
