#pragma once
#include "engine/scene/vector.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class PerkSystem;
struct DealtDamage;

// Moments of a fight to which a perk can react.
enum class Moment {
  Pulse,  // once in every second of a fight, for the active monster
  UsesSkill,
  BeforeMeleeHit,  // the character's melee attack is about to hit
  Hits,            // the character's melee attack or shot has hit
  HitsBySkill,
  DealsDamage,  // the character has dealt damage, except by deflecting a blow
  IsHurt,
  Kills,
  AnybodyDies,  // any character has killed another one
  HelperDies,
  IsRevived,
  IsHealed,
  Freezes,
  PoisonEnds,  // the character's poison on somebody else ends
  PetHits,
  BatHits,
};

struct Occasion {
  PerkSystem& system;
  CharacterInstance& holder;
  Fighter other = {};  // the other character in this moment, such as the one that `holder` hits
  const DealtDamage* blow = nullptr;  // the damage that was dealt in this moment; null if there was none
  double amount = 0;                  // only for IsHealed: the healing, even beyond full health
  data::SkillType skill{};
  Vector3 place = {};  // where `other` has died; only for Kills, AnybodyDies and HelperDies
};

// Runs the perks of Occasion::holder that react to this moment.
void runPerkReactions(Moment, const Occasion&);
}  // namespace GameLogic
