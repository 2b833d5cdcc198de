#pragma once
#include <vector>

#include "data/enums/growing.h"

// Runestones: each upgrades one skill by the perk that it carries.
namespace App::ConfigRunestones {
using namespace data;

struct SharedData {
  static constexpr std::string_view table = "Data/Config/Runestones";
  FreeText Id;
  SkillType LinkedToSkill{};
  int Rarity = 0, UnlockRank = 0;
  PerkType Perk{};  // with its best modifier
  ::Sprite Sprite;
  WORDS(Id)
  FIELDS(Id, LinkedToSkill, Rarity, UnlockRank, Perk, Sprite)
};

const std::vector<SharedData>& RUNESTONES();
const SharedData* GetRunestoneData(std::string_view id);  // none if there is no such runestone
// The one that unlocks first comes first.
std::vector<const SharedData*> GetRunestonesForSkillType(SkillType);
int GetRunestoneOrderNumberForSkillType(std::string_view id,
                                        SkillType);        // from 0; -1 if it is not one of them
const SharedData* GetRandomRunestoneOfRarity(int rarity);  // none if no runestone is so rare
}  // namespace App::ConfigRunestones
