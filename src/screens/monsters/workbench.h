#pragma once
#include "data/economy/materials.h"
#include "player/monsters/monster_utils.h"

namespace PlayerView {
// Computes how a monster's materials can be crafted into those that its next step of evolution needs.
class Workbench {
 public:
  using Rarity = data::EvoMaterialType;
  ENUM_MEMBER(State, NA, ReadyToCraft, NotEnoughMaterialsOnWindowOpen, NotEnoughMaterialsAfterCrafting,
              CanEnhance)

  Workbench(const GameLogic::Player&, const GameLogic::MonsterInstanceData&);

  Rarity needed() const { return m_next.tier; }
  int neededCount() const { return m_next.count; }
  int held(Rarity rarity) const { return m_held[rarity]; }

  bool needsRarerThan(Rarity from) const { return from < needed(); }
  // Returns the rarity into which materials of the rarity `from` can be crafted or broken down. If the
  // monster needs `from` itself, returns `from`.
  Rarity resultOf(Rarity from) const;
  data::Crafting::Exchange GetCraftingCost(Rarity from) const {
    return m_crafting.GetCraftingCost(from, needsRarerThan(from));
  }
  bool canCraft(Rarity from) const;

  // Returns the rarity of materials that the workshop suggests for crafting, or None. In a lesson
  // (`isLearning`), that is the rarest possible one.
  Rarity suggestedRarityToCraftFrom(bool isLearning) const;

  // Returns what the monster's materials allow: a step of evolution, crafting from materials of the rarity
  // `chosen`, or neither.
  State state(Rarity chosen, bool justOpened) const;

 private:
  data::Crafting m_crafting;
  data::EvoMaterials m_held;
  data::EnhancementCost m_next;
};
}  // namespace PlayerView
