#include "screens/monsters/workbench.h"

#include <algorithm>
#include <ranges>

#include "data/enums/resource_type.h"
#include "player/tables/database.h"

namespace PlayerView {
using Rarity = Workbench::Rarity;

namespace {
// Returns how many exchanges make at least `count` materials if each makes `made`; 0 if there is no exchange.
int exchangesFor(int count, int made) { return made > 0 ? (count + made - 1) / made : 0; }
}  // namespace

Workbench::Workbench(const GameLogic::Player& player, const GameLogic::MonsterInstanceData& monster)
    : m_crafting(*GameLogic::Binder::Databases),
      m_gems(player.wallet.getResourceAmount(data::ResourceType::Diamond)) {
  if (!monster.IsMaxEvo()) {
    m_next = GameLogic::costOfNextStep(monster.EvoEnhancement());
    m_countForTier = GameLogic::GetRequiredMaterialsToEvo(monster);
  }
  const auto held = player.wallet.MonsterEvoMaterials.find(monster.Id());
  if (held != player.wallet.MonsterEvoMaterials.end()) m_held = held->second;
}

Rarity Workbench::resultOf(Rarity from) const {
  return from == needed() ? from
                          : static_cast<Rarity>(static_cast<int>(from) + (needsRarerThan(from) ? 1 : -1));
}

bool Workbench::canCraft(Rarity from) const {
  if (from == Rarity::None || from == needed()) return false;
  const auto [taken, made, gems] = exchangeRate(from);
  return made > 0 && held(from) >= taken;
}

int Workbench::missing(Rarity rarity, int wanted) const {
  if (rarity != needed()) {
    const auto [taken, made, gems] = exchangeRate(rarity);
    wanted = exchangesFor(missing(resultOf(rarity), wanted), made) * taken;
  }
  return std::max(0, wanted - held(rarity));
}

int Workbench::missingResultsOf(Rarity from) const {
  const Rarity result = resultOf(from);
  // Make materials for all steps up to the next tier, but only if the player could change them back for free.
  // Otherwise, make only those for the next step.
  const bool isReversible = m_crafting.exchangeRate(std::min(from, result), true).gems == 0;
  return missing(result, isReversible ? m_countForTier : neededCount());
}
bool Workbench::needsResultOf(Rarity from) const { return missingResultsOf(from) > 0; }

int Workbench::exchangesPerTap(Rarity from) const {
  const auto [taken, made, gems] = exchangeRate(from);
  int times = exchangesFor(missingResultsOf(from), made);
  if (taken > 0) times = std::min(times, held(from) / taken);
  if (gems > 0) times = std::min(times, static_cast<int>(m_gems) / gems);
  return std::max(1, times);
}

data::Crafting::Exchange Workbench::exchangePerTap(Rarity from) const {
  const auto [taken, made, gems] = exchangeRate(from);
  const int times = exchangesPerTap(from);
  return {taken * times, made * times, gems * times};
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
