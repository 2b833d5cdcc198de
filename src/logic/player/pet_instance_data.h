#pragma once
#include "logic/characters/character_instance_data.h"

namespace data {
struct PetData;
struct PetSkillData;
}  // namespace data

namespace GameLogic {
// A pet that the player owns. It follows the active monster. Its speed and attack damage are shares of that
// monster's.
class PetInstanceData : public CharacterInstanceData {
 public:
  static constexpr int MAX_LEVEL = 99;

  const data::PetData& PetDefinition;
  const data::PetSkillData& PetSkills;
  bool InspectedByPlayer = false;
  std::string ActiveCharacterSkin;  // empty: it wears no skin

  explicit PetInstanceData(const data::PetData&);  // throws if PetSkillDatabase has no row for it

  const std::string& Id() const;
  int EvoEnhancement() const { return m_evoEnhancement; }
  int EvoTier() const;
  bool IsMaxEvo() const;
  void SetLevel(int);  // takes the nearest level that exists
  void SetEvoEnhancementLevel(int step);
  void EvoEnhancementLevelUp();                    // goes on by one step, also to the last one
  void SetEvoLevel(int tier);                      // sets the first step of this tier
  int GetRequiredMaterialAmountToEnhance() const;  // for the next step, in materials of this pet

  double GetBaseStat(data::BaseStat) const override;
  double GetPermanentStat(data::BaseStat) const override;
  double GetFinalStat(data::BaseStat, const RunningEffects&, bool includeSquadBonuses) const override;
  double GetBuildingDamage(data::BaseStat) const override;
  std::string_view GetProjectileId() const override;

 private:
  int m_evoEnhancement = 0;
};
}  // namespace GameLogic
