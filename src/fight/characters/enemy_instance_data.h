#pragma once
#include <vector>

#include "data/world/cities.h"
#include "player/characters/character.h"
#include "player/characters/character_instance_data.h"

namespace GameLogic {
// The stats of a defender, boss or helper. They follow from its table row and, except for helpers, from its
// district.
class EnemyInstanceData : public CharacterInstanceData {
 public:
  struct Place {
    int level = 0;         // number of the district, from 0
    float difficulty = 1;  // the district's factor for health and damage
    bool isCityBoss = false;
    const data::IBossData* boss = nullptr;  // null if the character is no boss
  };
  EnemyInstanceData(const Character&, const Place&);

  const Character& EnemyDefinition;
  int EvoTier = 0;  // tier of evolution of a city boss; 0 for all others
  // For each skill of a boss: the highest share of health, from 0 to 1, at which the boss uses it.
  std::vector<float> BossSkillTriggerHpPercentage;
  // For each skill of a boss: the factor for its cooldown. Skills without an entry keep their cooldown.
  std::vector<float> BossSkillCooldownOverride;

  double GetBaseStat(data::BaseStat stat) const override { return m_base.at(size_t(stat)); }
  double GetPermanentStat(data::BaseStat stat) const override { return m_permanent.at(size_t(stat)); }
  double GetFinalStat(data::BaseStat, const StatFactors&, bool includeSquadBonuses) const override;
  std::string_view GetProjectileId() const override;

 private:
  std::vector<double> m_base, m_permanent;  // one value for each BaseStat, set by the constructor
};
}  // namespace GameLogic
