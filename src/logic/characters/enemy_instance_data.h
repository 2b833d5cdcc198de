#pragma once
#include <vector>

#include "data/world/cities.h"
#include "logic/characters/character.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// How strong a defender is: by its row, its district and, for bosses, what makes the boss more than that.
class EnemyInstanceData : public CharacterInstanceData {
 public:
  struct Place {
    int level = 0;         // the district
    float difficulty = 1;  // of that district
    bool isCityBoss = false;
    const data::BossData* boss = nullptr;  // of those who are one
  };
  EnemyInstanceData(const Character&, const Place&);

  const Character& EnemyDefinition;
  int EvoTier = 0;                                  // of who holds a city
  std::vector<float> BossSkillTriggerHpPercentage;  // at which shares of its health it uses skills
  std::vector<float> BossSkillCooldownOverride;     // factors, by skill

  double GetBaseStat(data::BaseStat stat) const override { return m_base.at(size_t(stat)); }
  double GetPermanentStat(data::BaseStat stat) const override { return m_permanent.at(size_t(stat)); }
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  std::string_view GetProjectileId() const override;

 private:
  std::vector<double> m_base, m_permanent;  // by stat. Nothing of it changes while it lives
};
}  // namespace GameLogic
