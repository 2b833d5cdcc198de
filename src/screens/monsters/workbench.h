#pragma once
#include "data/economy/materials.h"
#include "logic/player/monsters.h"

namespace PlayerView {
// Computes what can be crafted from a monster's parts for its next step of evolution. Parts of a lower rarity
// than needed are joined. Parts of a higher rarity are broken down.
class Workbench {
 public:
  using Rarity = data::EvoMaterialType;
  ENUM_MEMBER(State, NA, ReadyToCraft, NotEnoughMaterialsOnWindowOpen, NotEnoughMaterialsAfterCrafting,
              CanEnhance)

  Workbench(const GameLogic::Player&, const GameLogic::MonsterInstanceData&);

  Rarity needed() const { return m_next.tier; }
  int neededCount() const { return m_next.count; }
  int held(Rarity rarity) const { return m_held[rarity]; }

  bool raisesRarity(Rarity from) const { return from < needed(); }
  // Returns the rarity of the parts that are crafted from parts of the rarity `from`: one step closer to
  // needed(). Returns `from` if that is needed() already.
  Rarity resultOf(Rarity from) const;
  data::Crafting::Exchange exchangeRate(Rarity from) const {
    return m_crafting.exchangeRate(from, raisesRarity(from));
  }
  bool canCraft(Rarity from) const;

  // Returns the rarity of the parts that the player should craft from; None if he cannot craft anything.
  // Prefers parts that are less rare than needed() to rarer ones. In the lesson on crafting, prefers rarer
  // ones: the lesson starts when the player has such a part.
  Rarity bestRarityToCraft(bool isLearning) const;

  // Returns what the player can do with the chosen rarity. `justOpened`: he has not chosen a rarity himself
  // yet.
  State state(Rarity chosen, bool justOpened) const;

 private:
  data::Crafting m_crafting;
  data::EvoMaterials m_held;
  GameLogic::EnhancementCost m_next;
};
}  // namespace PlayerView
