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
  data::SkillType fromSkill{};  // NONE: no skill deals the damage, and the target can dodge it
  Ref<Skill> skill = {};
};

// Damages the target, and kills it at 0 hit points.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
// Changes the hit points, but never kills the character.
void CmdGainHp(CharacterInstance&, double amount, bool silent);
// Heals by this amount, but in a long boss fight by less and less.
void CmdHeal(CharacterInstance&, double amount, bool silent);
// Adds hit points after `delay` seconds of real time.
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);

// Returns the damage of one melee attack, which can be critical.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// Deals splash damage to the other enemies nearby; returns how many have died.
int CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
// Damages nearby enemies except bosses, and returns how many have died.
int FootstepHit(CharacterInstance& source);
}  // namespace GameLogic
