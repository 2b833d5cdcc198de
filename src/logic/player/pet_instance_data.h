#pragma once
#include "logic/characters/character_instance_data.h"

namespace data {
struct PetData;
struct PetSkillData;
}  // namespace data

namespace GameLogic {
// A pet that the player owns. It follows the active monster, and most of its strength is a share of that
// one's.
class PetInstanceData : public CharacterInstanceData {
 public:
  static constexpr int MAX_LEVEL = 99;

  const data::PetData& PetDefinition;
  const data::PetSkillData& PetSkills;
  bool InspectedByPlayer = false;
  std::string ActiveCharacterSkin;  // empty: it looks like itself

  explicit PetInstanceData(const data::PetData&);  // throws if the tables have no skills for it

  const std::string& Id() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  void SetLevel(int);  // these take the nearest that there is
  void SetEvoEnhancementLevel(int step);
  void EvoEnhancementLevelUp();                    // up to the last one, which the other does not reach
  void SetEvoLevel(int tier);                      // its first step
  int GetRequiredMaterialAmountToEnhance() const;  // of its own, to go on from here

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override;

 private:
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
