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
  data::SkillType fromSkill{};  // NONE: an ordinary attack, which can be dodged
  Ref<Skill> skill = {};
};

// The only way to lose hit points. Whoever has none left is dead when this returns.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
void CmdGainHp(CharacterInstance&, double amount, bool silent);
void CmdHeal(CharacterInstance&, double amount,
             bool silent);  // by skills, buffs and perks: it wears off in long boss fights
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);  // in real time

// What a blow with its own hands comes to. A forced one is critical whatever the dice say.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// What else a blow does, all round: these say how many fell.
int CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
int FootstepHit(CharacterInstance& source);
}  // namespace GameLogic
