#pragma once
#include "data/economy/items.h"
#include "logic/characters/perk_instance.h"

namespace GameLogic {
// A weapon, armour or cloak. The whole squad wears the same, and each piece gives its perks to all.
class ItemInstance : public Referable {
 public:
  const data::ItemData* Item = nullptr;
  data::ItemType Type{};
  PerkContainer Perks;
};
}  // namespace GameLogic
