#pragma once
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class Skill;

using KillCount = int;

struct Blow {
  double amount = 0;
  bool critted = false;
  data::DamageType damageType{};
  // Damage with any value but NONE counts as damage by a skill, which the target cannot dodge.
  data::SkillType fromSkill{};
  Ref<Skill> skill = {};
};

// Damages the target, and kills it at 0 hit points. CmdGainHp() with a negative amount would not kill it.
void CmdDealDamageToCharacter(Fighter source, CharacterInstance& target, const Blow&);
void CmdGainHp(CharacterInstance&, double amount, bool silent);
// Heals the character by at most `maxAmount`. `silent`: no perk reacts, and the HUD shows no number.
void CmdHeal(CharacterInstance&, double maxAmount, bool silent);
// Adds hit points after `delay` seconds of real time. Nothing uses this yet.
Routine<> CmdGainHp(Fighter, double amount, bool silent, double delay);

// The damage of an attack, and of a step of a large character.
namespace DamageUtils {
// Returns the damage of one melee attack. It is critical by chance, or always with `forceCrit`.
Blow CalculateMeleeDamage(const CharacterInstance&, bool forceCrit);

// Deals splash damage to all enemies near `source` except `mainTarget`, and returns how many have died. A
// character of the player also damages destructible objects, such as houses.
KillCount CleaveOnHit(CharacterInstance& source, Fighter mainTarget, bool knockback, bool isMainHitCrit);
// Damages the enemies near the character except bosses, and returns how many have died. A character of the
// player also damages houses.
KillCount FootstepHit(CharacterInstance& source);
}  // namespace DamageUtils
}  // namespace GameLogic
