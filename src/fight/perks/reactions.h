#pragma once
#include "engine/scene/vector.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class PerkSystem;
struct DealtDamage;

// Moments to which a perk can react. Most names say what the character with the perk does or suffers.
enum class Moment {
  Pulse,  // once in every second of a fight, for the active monster
  UsesSkill,
  BeforeMeleeHit,  // the character's melee attack is about to hit
  Hits,            // the character's melee attack or shot has hit
  HitsBySkill,
  DealsDamage,  // the character has dealt damage, except by deflecting a hit
  IsHurt,
  Kills,
  AnybodyDies,  // any character has killed another one
  HelperDies,
  IsRevived,
  IsHealed,
  Freezes,
  PoisonEnds,  // a poison that the character has put on another one ends
  PetHits,
  BatHits,
};

struct Occasion {
  PerkSystem& system;
  CharacterInstance& holder;
  Fighter other = {};                 // the other character involved, such as the one that `holder` hits
  const DealtDamage* blow = nullptr;  // the damage to which the perks react; null for other moments
  // For Moment::IsHealed: the strength of the healing in hit points. It can be more than the lost health.
  double amount = 0;
  data::SkillType skill{};
  // Where the killed character has died. Only set for Moment::Kills, AnybodyDies and HelperDies.
  Vector3 place = {};
};

// Runs the perks of Occasion::holder that react to this moment. A perk that belongs to a skill reacts only to
// that skill.
void runPerkReactions(Moment, const Occasion&);
}  // namespace GameLogic
