#pragma once
#include <string_view>

#include "data/enums/characters.h"
#include "engine/scene/ref.h"

namespace GameLogic {
// How much skills, perks and a frenzy change one stat of a character. 1 means no change.
struct StatFactors {
  double skill = 1, perk = 1, berserk = 1;
  // If a pet's stat depends on the active monster: the monster's value of this stat. Otherwise 0.
  double leader = 0;

  double factor() const { return skill * perk * berserk; }
  // Returns what to add to a chance such as CritChance. Each of the three factors is 1 if it changes nothing.
  double sumOfChanges() const { return skill + perk + berserk - 3; }
};

inline bool isChance(data::BaseStat stat) {
  return stat == data::BaseStat::CritChance || stat == data::BaseStat::DodgeChance;
}
inline bool isDamageStat(data::BaseStat stat) {
  return stat == data::BaseStat::AttackDamage || stat == data::BaseStat::SkillDamage ||
         stat == data::BaseStat::FootstepDamage;
}

// The stats of one character: a monster or pet of the player, a helper, a defender or a boss.
class CharacterInstanceData : public Referable {
 public:
  int Level = 0;

  virtual ~CharacterInstanceData() = default;
  // Returns the stat before level, evolution, buffs and other effects change it.
  virtual double GetBaseStat(data::BaseStat) const = 0;
  // Returns the stat before squad stats, skills, perks and a frenzy change it.
  virtual double GetPermanentStat(data::BaseStat) const = 0;
  virtual double GetFinalStat(data::BaseStat, const StatFactors&, bool includeSquadBonuses) const = 0;
  virtual double GetBuildingDamage(data::BaseStat) const { return 0; }
  virtual std::string_view GetProjectileId() const = 0;  // empty: the character attacks in melee
};
}  // namespace GameLogic
