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

// Damages the target, and kills it at 0 hit points. Do not use CmdGainHp() with a negative amount: the target
// would stay alive with 0 hit points.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
void CmdGainHp(CharacterInstance&, double amount, bool silent);
// Heals by this amount. In a long boss fight healing becomes weaker, and at last has no effect. Skills, buffs
// and perks use this function.
void CmdHeal(CharacterInstance&, double amount, bool silent);
// Adds hit points after `delay` seconds of real time.
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);

// Returns the damage of one melee attack. It is critical by chance, or always with `forceCrit`.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// Damage the enemies near the character, and return how many have died. CleaveOnHit() leaves out
// `mainTarget`, FootstepHit() leaves out bosses.
int CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
int FootstepHit(CharacterInstance& source);
}  // namespace GameLogic
