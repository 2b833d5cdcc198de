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

// What a perk can wait for. Where nothing else is said, its holder does it.
enum class Moment {
  Pulse,  // every second of a fight
  UsesSkill,
  Strikes,  // just before its own hands hit
  Hits,     // with hands or shots
  HitsBySkill,
  Hurts,  // in whatever way
  IsHurt,
  Kills,
  SomebodyFalls,  // whoever did it
  HelperFalls,
  IsRevived,
  IsHealed,
  Freezes,
  PoisonEnds,  // its own, on somebody else
  PetHits,
  BatHits,
};

struct Occasion {
  PerkSystem& system;
  CharacterInstance& holder;
  Fighter other = {};                 // whom it hits, or who hits it
  const DealtDamage* blow = nullptr;  // of those that come with one
  double amount = 0;                  // of hit points that were healed
  data::SkillType skill{};
  Vector3 place = {};  // where somebody fell
};

// Lets all perks of the holder do what they do at this moment. Those that belong to a skill wait for it.
void react(Moment, const Occasion&);
}  // namespace GameLogic
