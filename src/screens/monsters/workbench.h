#pragma once
#include "data/economy/materials.h"
#include "player/monsters/monsters.h"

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
  data::Crafting::Exchange exchangeRate(Rarity from) const {
    return m_crafting.exchangeRate(from, needsRarerThan(from));
  }
  // Whether the monster needs more materials of the rarity into which those of the rarity `from` are crafted.
  bool needsResultOf(Rarity from) const;
  // Returns how many exchanges from this rarity the player makes with one tap: as many as the monster needs,
  // if he has enough materials and gems. At least 1.
  int exchangesPerTap(Rarity from) const;
  // Returns what these exchanges take, make and cost together.
  data::Crafting::Exchange exchangePerTap(Rarity from) const;
  bool canCraft(Rarity from) const;

  // Returns the rarity of materials that the workshop suggests for crafting, or None. In a lesson
  // (`isLearning`), that is the rarest possible one.
  Rarity suggestedRarityToCraftFrom(bool isLearning) const;

  // Returns what the monster's materials allow: a step of evolution, crafting from materials of the rarity
  // `chosen`, or neither.
  State state(Rarity chosen, bool justOpened) const;

 private:
  // Returns how many materials the player still has to craft from the rarity `from`.
  int missingResultsOf(Rarity from) const;
  // Returns how many materials of this rarity are missing to have `wanted` of the needed rarity in the end.
  int missing(Rarity, int wanted) const;

  data::Crafting m_crafting;
  data::EvoMaterials m_held;
  double m_gems;
  GameLogic::EnhancementCost m_next;
  int m_countForTier = 0;  // materials of the needed rarity for all steps up to the next tier
};
}  // namespace PlayerView
