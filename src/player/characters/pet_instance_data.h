#pragma once
#include "player/characters/character_instance_data.h"

namespace data {
struct PetData;
struct PetSkillData;
}  // namespace data

namespace GameLogic {
// A pet that the player owns. In a fight, its speed and attack damage depend on those of the active monster.
class PetInstanceData : public CharacterInstanceData {
 public:
  static constexpr int MAX_LEVEL = 99, MAX_EVO_ENHANCEMENT = 21;

  const data::PetData& PetDefinition;
  const data::PetSkillData& PetSkills;
  bool InspectedByPlayer = false;
  std::string ActiveCharacterSkinId;  // the skin that the pet wears; empty: none

  // Throws if PetSkillDatabase has no row for this pet.
  explicit PetInstanceData(const data::PetData&);

  const std::string& Id() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  void SetLevel(int);  // sets this level, or the nearest one that exists
  // Sets the pet's evolution to this step, or to the nearest from 0 to MAX_EVO_ENHANCEMENT - 1.
  void SetEnhancements(int step);
  void SetEvoEnhancementLevel(int step);  // does nothing if the table has no row after this step
  // Raises the pet's evolution by one step, if there is a next one. Only tests use this yet.
  void EvoEnhancementLevelUp();
  // Sets the pet's evolution to the first step of this tier. Only tests use this yet.
  void SetEvoLevel(int tier);
  // Returns how many materials of this pet its present step of evolution has cost. Only tests use this yet.
  int GetRequiredMaterialAmountToEnhance() const;

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  double GetFinalStat(data::BaseStat, const StatFactors&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override;

 private:
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
