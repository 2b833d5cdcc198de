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

// Moments to which a perk can react. Their names say what the character with the perk does, or what happens
// to it.
enum class Moment {
  Pulse,  // every second of a fight
  UsesSkill,
  BeforeMeleeHit,  // the character's melee attack is about to hit
  Hits,            // the character's melee attack or shot has hit
  HitsBySkill,
  DealsDamage,  // the character has dealt damage of any kind
  IsHurt,
  Kills,
  AnybodyDies,  // any character has died, whoever has killed it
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
  Fighter other = {};                 // the character that the holder hits, or that hits the holder
  const DealtDamage* blow = nullptr;  // null if the moment has no blow
  double amount = 0;                  // health that was restored
  data::SkillType skill{};
  Vector3 place = {};  // where a character has died
};

// Runs all perks of the holder that react to this moment. Perks that belong to a skill react only to that
// skill.
void react(Moment, const Occasion&);
}  // namespace GameLogic
