#pragma once
#include <string_view>

#include "data/enums/characters.h"
#include "engine/scene/ref.h"

namespace GameLogic {
// What the effects that run on a character make of one of its stats, by where they come from: 1.5 is half as
// much again. Screens, which show nobody in particular, leave them as they are.
struct RunningEffects {
  double skill = 1, perk = 1, berserk = 1;
  double leader = 0;  // for a pet's speed and damage: those of the monster that it follows; 0 without one

  double factor() const { return skill * perk * berserk; }
  double excess() const { return skill + perk + berserk - 3; }  // for chances, which are added
};

inline bool isChance(data::BaseStat stat) {
  return stat == data::BaseStat::CritChance || stat == data::BaseStat::DodgeChance;
}
inline bool dealsDamage(data::BaseStat stat) {
  return stat == data::BaseStat::AttackDamage || stat == data::BaseStat::SkillDamage ||
         stat == data::BaseStat::FootstepDamage;
}

// Where the stats of one character come from: an owned monster, a pet, or what the city sends.
class CharacterInstanceData : public Referable {
 public:
  int Level = 0;

  virtual ~CharacterInstanceData() = default;
  virtual double GetBaseStat(data::BaseStat) const = 0;       // of its species
  virtual double GetPermanentStat(data::BaseStat) const = 0;  // with all that lasts longer than a fight
  virtual double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const = 0;
  virtual double GetBuildingDamage(data::BaseStat) const { return 0; }
  virtual std::string_view GetProjectileId() const = 0;  // empty: it strikes with its own hands
};
}  // namespace GameLogic
