#pragma once
#include <vector>

#include "data/world/cities.h"
#include "logic/characters/character.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// The stats of a defender or boss. They follow from its table row, its district and, for a boss, its
// BossData.
class EnemyInstanceData : public CharacterInstanceData {
 public:
  struct Place {
    int level = 0;         // number of the district, from 0
    float difficulty = 1;  // the district's factor for health and damage
    bool isCityBoss = false;
    const data::BossData* boss = nullptr;  // null if it is no boss
  };
  EnemyInstanceData(const Character&, const Place&);

  const Character& EnemyDefinition;
  int EvoTier = 0;                                  // tier of evolution of a city boss; 0 for all others
  std::vector<float> BossSkillTriggerHpPercentage;  // at which shares of its health a boss uses its skills
  std::vector<float> BossSkillCooldownOverride;     // only for a city boss: factors of its skills' cooldowns

  double GetBaseStat(data::BaseStat stat) const override { return m_base.at(size_t(stat)); }
  double GetPermanentStat(data::BaseStat stat) const override { return m_permanent.at(size_t(stat)); }
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  std::string_view GetProjectileId() const override;

 private:
  std::vector<double> m_base, m_permanent;  // indexed by BaseStat, and never changed
};
}  // namespace GameLogic
