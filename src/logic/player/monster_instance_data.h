#pragma once
#include <vector>

#include "logic/characters/character_instance_data.h"
#include "logic/player/skill_tree.h"

namespace data {
struct MonsterData;
struct MonsterSkillData;
}  // namespace data

namespace GameLogic {
// A monster that the player owns, or can summon. Steps of evolution are counted from 1; at 0 it waits to be
// summoned.
class MonsterInstanceData : public CharacterInstanceData {
 public:
  const data::MonsterData& MonsterDefinition;
  const data::MonsterSkillData& MonsterSkills;
  std::vector<SkillTree> SkillTreeProgress;  // one for each of its skills
  int SkillPoints = 0;                       // to be spent
  bool HasUsedRespec = false;                // its free one; each tier brings another
  bool IsNewSummon = false;                  // the player has not looked at it yet

  explicit MonsterInstanceData(const data::MonsterData&);  // throws if the tables have no skills for it

  const std::string& Id() const;
  const std::string& Category() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  bool IsSummoned() const { return m_evoEnhancement > 0; }

  void Summon();
  void LevelUp();
  void SetEvoEnhancementLevel(int step);     // the nearest that there is
  void EvoEnhancementLevelUp(int enhances);  // nothing if there are not so many steps
  void SetEvoLevel(int tier);                // its first step
  void EvoLevelUp();                         // to the first step of the next tier

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  double GetMonsterPermanentStat(data::BaseStat) const;  // without prestige
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override { return {}; }

  double GetCategoryBonus(data::BaseStat) const;  // of its family
  double GetCityBonus(data::BaseStat) const;      // what the city makes of that, if it favours the family

 private:
  double statWith(double prestige, data::BaseStat) const;
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
