#pragma once
#include "data/economy/materials.h"
#include "logic/player/monsters.h"

namespace PlayerView {
// What can be made of a monster's parts for its next step: of what is plainer than it needs something rarer,
// and the other way round.
class Workbench {
 public:
  using Rarity = data::EvoMaterialType;
  ENUM_MEMBER(State, NA, ReadyToCraft, NotEnoughMaterialsOnWindowOpen, NotEnoughMaterialsAfterCrafting,
              CanEnhance)

  Workbench(const GameLogic::Player&, const GameLogic::MonsterInstanceData&);

  Rarity needed() const { return m_next.tier; }
  int neededCount() const { return m_next.count; }
  int held(Rarity rarity) const { return m_held[rarity]; }

  bool isUp(Rarity from) const { return from < needed(); }
  Rarity resultOf(Rarity from) const;  // the next one on the way to what is needed
  data::Crafting::Exchange exchange(Rarity from) const { return m_crafting.exchange(from, isUp(from)); }
  bool canCraft(Rarity from) const;

  // What is offered first: the rarest of the plainer ones, else what is hardly rarer. Who learns it breaks
  // down the rarest that he has. None if nothing can be made.
  Rarity best(bool isLearning) const;

  // What the player can do, with this rarity chosen. `justOpened`: he has not chosen yet.
  State state(Rarity chosen, bool justOpened) const;

 private:
  data::Crafting m_crafting;
  data::EvoMaterials m_held;
  GameLogic::EnhancementCost m_next;
};
}  // namespace PlayerView
