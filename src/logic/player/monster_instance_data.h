#pragma once
#include <vector>

#include "logic/characters/character_instance_data.h"
#include "logic/player/skill_tree.h"

namespace data {
struct MonsterData;
struct MonsterSkillData;
}  // namespace data

namespace GameLogic {
// A monster that the player owns or can summon. Its evolution is a step from 1; 0 means that it is not
// summoned yet.
class MonsterInstanceData : public CharacterInstanceData {
 public:
  const data::MonsterData& MonsterDefinition;
  const data::MonsterSkillData& MonsterSkills;
  std::vector<SkillTree> SkillTreeProgress;  // one tree for each skill of the monster
  int SkillPoints = 0;                       // not spent yet
  // Whether the free reset of the skill trees is used up. Each new tier brings another one.
  bool HasUsedRespec = false;
  bool IsNewSummon = false;  // the player has not looked at it since the summon

  explicit MonsterInstanceData(const data::MonsterData&);  // throws if MonsterSkillDatabase has no row for it

  const std::string& Id() const;
  const std::string& Category() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  bool IsSummoned() const { return m_evoEnhancement > 0; }

  void Summon();
  void LevelUp();
  void SetEvoEnhancementLevel(int step);     // takes the nearest step that exists
  void EvoEnhancementLevelUp(int enhances);  // does nothing if there are not so many steps left
  void SetEvoLevel(int tier);                // sets the first step of this tier
  void EvoLevelUp();                         // goes on to the first step of the next tier

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  double GetMonsterPermanentStat(data::BaseStat) const;  // without prestige buffs
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override { return {}; }

  double GetCategoryBonus(data::BaseStat) const;  // what its family adds to this stat, as a fraction
  // Returns the family's bonus in the current city, which raises it for some families.
  double GetCityBonus(data::BaseStat) const;

 private:
  double statWithPrestige(double prestige, data::BaseStat) const;
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
