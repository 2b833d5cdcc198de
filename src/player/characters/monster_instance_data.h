#pragma once
#include <vector>

#include "player/characters/character_instance_data.h"
#include "player/characters/skill_tree.h"

namespace data {
struct MonsterData;
struct MonsterSkillData;
}  // namespace data

namespace GameLogic {
// A monster that the player owns or has parts for. Its step of evolution is 0 until he summons it.
class MonsterInstanceData : public CharacterInstanceData {
 public:
  static constexpr int MAX_EVO_ENHANCEMENT = 21;  // the first step of the last tier

  const data::MonsterData& MonsterDefinition;
  const data::MonsterSkillData& MonsterSkills;
  std::vector<SkillTree> SkillTreeProgress;  // one tree for each skill of the monster
  int SkillPoints = 0;                       // points that the player can still spend in the skill trees
  // Whether the player has used the free reset of the skill trees. Each new tier brings another one.
  bool HasUsedRespec = false;
  bool IsNewSummon = false;  // the player has not looked at this monster since he summoned it

  // Throws if MonsterSkillDatabase has no row for this monster.
  explicit MonsterInstanceData(const data::MonsterData&);

  const std::string& Id() const;
  const std::string& Category() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  bool IsSummoned() const { return m_evoEnhancement > 0; }

  void Summon();
  void LevelUp();
  // Sets the monster's evolution to this step, or to the nearest from 0 to MAX_EVO_ENHANCEMENT; 0: not
  // summoned.
  void SetEnhancements(int step);
  void SetEvoEnhancementLevel(int step);  // does nothing if there is no such step
  // Raises the monster's evolution by this many steps. Does nothing if fewer are left.
  void EvoEnhancementLevelUp(int steps);
  // Sets the monster's evolution to the first step of this tier.
  void SetEvoLevel(int tier);
  // Raises the monster's evolution to the first step of the next tier, if there is one. The next reset of its
  // skill trees is then free.
  void EvoLevelUp();

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  // Returns the stat with the monster's level and evolution, but without the boosts that the player has
  // bought.
  double GetMonsterPermanentStat(data::BaseStat) const;
  double GetFinalStat(data::BaseStat, const StatFactors&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override { return {}; }

  // Returns what the monster's family, or the current hunt, adds to this stat, as a fraction: 0.1 is 10 %.
  double GetCategoryBonus(data::BaseStat) const;
  // Returns GetCategoryBonus(), raised if the current city favours the monster's family.
  double GetCityBonus(data::BaseStat) const;

 private:
  double statWithBoosts(double bonusOfBoosts, data::BaseStat) const;
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
