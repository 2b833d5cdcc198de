#pragma once
#include <string>

#include "data/economy/items.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// A weapon, armour or cloak. The whole squad wears the same, and each piece gives its perks to all.
class ItemInstance : public Referable {
 public:
  const data::ItemData* Item = nullptr;
  data::ItemType Type{};
  int Level = 1, Rank = 0;
  int EvolveRank = 0;  // each makes its perks stronger
  int Rarity = 0;
  PerkContainer Perks;  // rolled for this one; those of the definition come on top
  bool InspectedByPlayer = false;

  int LevelPlusRank() const { return Level + Rank; }
};
}  // namespace GameLogic
