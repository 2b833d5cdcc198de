#pragma once
#include <algorithm>
#include <limits>
#include <vector>

#include "data/world/cities.h"
#include "player/characters/character.h"
#include "player/characters/character_instance_data.h"

namespace GameLogic {
// How the health of defenders and bosses differs from their table, so that a weak squad can beat defenders,
// and a strong one needs some time for a boss.
struct DefenderHealth {
  double weakness = 1;  // the health of each defender is divided by this
  // Afterwards, none has less or more health than this.
  double least = 0, most = std::numeric_limits<double>::infinity();

  double adapted(double health) const { return std::clamp(health / weakness, least, most); }
};

// The stats of a defender, boss or helper. They follow from its table row and, except for helpers, from its
// district.
class EnemyInstanceData : public CharacterInstanceData {
 public:
  struct Place {
    int level = 0;         // number of the district, from 0
    float difficulty = 1;  // the district's factor for health and damage
    DefenderHealth health;
    float leastSpeed = 0;  // the district's lowest speed of defenders that can walk; not for bosses
    bool isCityBoss = false;
    const data::BossData* boss = nullptr;  // null if the character is no boss
    double evenBossHealth = 0;  // health of a boss that is as strong as the squad; 0 for others than bosses
    bool wasBeaten = false;     // whether the player has beaten the boss before
  };
  EnemyInstanceData(const Character&, const Place&);

  const Character& EnemyDefinition;
  int EvoTier = 0;  // tier of evolution of a city boss; 0 for all others
  // For each skill of a boss: the highest share of health, from 0 to 1, at which the boss uses it.
  std::vector<float> BossSkillTriggerHpPercentage;
  // For each skill of a boss: the factor for its cooldown. Skills without an entry keep their cooldown.
  std::vector<float> BossSkillCooldownOverride;
  // Seconds until a boss charges again, beginning with the next charge. Empty: cooldowns decide.
  std::vector<float> BossRhythm;
  bool WasBeaten = false;  // whether the player has beaten this boss before

  double GetBaseStat(data::BaseStat stat) const override { return m_base.at(size_t(stat)); }
  double GetPermanentStat(data::BaseStat stat) const override { return m_permanent.at(size_t(stat)); }
  double GetFinalStat(data::BaseStat, const StatFactors&, bool includeSquadBonuses) const override;
  std::string_view GetProjectileId() const override;

 private:
  std::vector<double> m_base, m_permanent;  // one value for each BaseStat, set by the constructor
};
}  // namespace GameLogic
