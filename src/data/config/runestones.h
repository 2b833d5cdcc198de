#pragma once
#include <vector>

#include "data/enums/growing.h"

// Runestones. Each one improves a skill by the perk that it contains.
namespace App::ConfigRunestones {
using namespace data;

struct SharedData {
  static constexpr std::string_view table = "Data/Config/Runestones";
  FreeText Id;
  SkillType LinkedToSkill{};
  int Rarity = 0, UnlockRank = 0;
  // The perk that the runestone gives, always with the best modifier that this perk can have.
  PerkType Perk{};
  ::Sprite Sprite;
  WORDS(Id)
  FIELDS(Id, LinkedToSkill, Rarity, UnlockRank, Perk, Sprite)
};

const std::vector<SharedData>& RUNESTONES();
const SharedData* GetRunestoneData(std::string_view id);  // null if there is no such runestone
// Returns the runestones for this skill, in the order in which they unlock.
std::vector<const SharedData*> GetRunestonesForSkillType(SkillType);
// Returns the index in GetRunestonesForSkillType(); -1 for a runestone of another skill. Only tests use it.
int GetRunestoneOrderNumberForSkillType(std::string_view id, SkillType);
// Returns a random runestone of this rarity; null if there is none. Only tests use it.
const SharedData* GetRandomRunestoneOfRarity(int rarity);
}  // namespace App::ConfigRunestones
