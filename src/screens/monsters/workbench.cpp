#include "screens/monsters/workbench.h"

#include <algorithm>
#include <ranges>

#include "player/tables/database.h"

namespace PlayerView {
using Rarity = Workbench::Rarity;

Workbench::Workbench(const GameLogic::Player& player, const GameLogic::MonsterInstanceData& monster)
    : m_crafting(*GameLogic::Binder::Databases) {
  if (!monster.IsMaxEvo()) m_next = GameLogic::MonsterUtils::costOfNextStep(monster.EvoEnhancement());
  const auto held = player.wallet.MonsterEvoMaterials.find(monster.Id());
  if (held != player.wallet.MonsterEvoMaterials.end()) m_held = held->second;
}

Rarity Workbench::resultOf(Rarity from) const {
  return from == needed() ? from
                          : static_cast<Rarity>(static_cast<int>(from) + (needsRarerThan(from) ? 1 : -1));
}

bool Workbench::canCraft(Rarity from) const {
  if (from == Rarity::None || from == needed()) return false;
  const auto [taken, made, gems] = GetCraftingCost(from);
  return made > 0 && held(from) >= taken;
}

Rarity Workbench::suggestedRarityToCraftFrom(bool isLearning) const {
  const auto craftable = [this](Rarity from) { return canCraft(from); };
  const auto firstOf = [&](auto rarities) {
    const auto found = std::ranges::find_if(rarities, craftable);
    return found == std::ranges::end(rarities) ? Rarity::None : *found;
  };
  const auto isRarer = [this](Rarity from) { return from > needed(); };
  const auto isPlainer = [this](Rarity from) { return from < needed(); };
  const auto& all = data::EvoMaterials::tiers;
  const Rarity up = firstOf(all | std::views::reverse | std::views::filter(isPlainer));
  const Rarity down = isLearning ? firstOf(all | std::views::reverse | std::views::filter(isRarer))
                                 : firstOf(all | std::views::filter(isRarer));
  // To get the needed rarity, craft from a lower one (`up`) or from a higher one (`down`). Only the crafting
  // lesson prefers `down`.
  const Rarity first = isLearning ? down : up, second = isLearning ? up : down;
  return first == Rarity::None ? second : first;
}

Workbench::State Workbench::state(Rarity chosen, bool justOpened) const {
  using enum State;
  if (needed() == Rarity::None) return NA;  // the monster has the last tier
  if (held(needed()) >= neededCount()) return CanEnhance;
  if (canCraft(chosen)) return ReadyToCraft;
  return justOpened ? NotEnoughMaterialsOnWindowOpen : NotEnoughMaterialsAfterCrafting;
}
}  // namespace PlayerView
