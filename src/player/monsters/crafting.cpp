#include "player/monsters/crafting.h"

#include "data/enums/resource_type.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/resources.h"
#include "player/events/collection_events.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::EvoMaterialType, data::ResourceType;

namespace {
Routine<bool> exchangeMaterials(std::string monsterId, EvoMaterialType tier, bool craftingUp) {
  const auto* monster = player().collection.GetOwnedMonsterById(monsterId);
  // Make no rarer materials before the monster is summoned: CmdGainEvoMaterials() could turn them back into
  // common ones.
  if (!monster || (craftingUp && !monster->IsSummoned())) co_return false;
  const auto recipe = data::Crafting(*Binder::Databases).GetCraftingCost(tier, craftingUp);
  if (recipe.made == 0) co_return false;
  const Price price{.resources = {{ResourceType::Diamond, double(recipe.gems)}},
                    .monsterId = monsterId,
                    .material = tier,
                    .materials = recipe.taken,
                    .what = (craftingUp ? "CraftUp_" : "CraftDown_") + monsterId};
  const online::requests::CraftMaterial change{monsterId, std::string(nameOf(tier)), craftingUp};
  // The player may hold the button to craft again and again. MenuDuringDeal::Stays would end his touch.
  if (!co_await buy(price, change, MenuDuringDeal::MayClose)) co_return false;
  const auto next = static_cast<EvoMaterialType>(static_cast<int>(tier) + (craftingUp ? 1 : -1));
  CmdGainEvoMaterials(monsterId, next, recipe.made);
  co_return true;
}
}  // namespace

Routine<bool> CmdCraftMonsterMaterial(std::string monsterId, EvoMaterialType given, bool craftingUp) {
  if (!co_await exchangeMaterials(monsterId, given, craftingUp)) co_return false;
  if (auto* monster = player().collection.GetOwnedMonsterById(monsterId))
    collectionEvents().MonsterCraft(monster, craftingUp);
  co_return true;
}

Routine<bool> CmdExecuteBreakdownSteps(std::string monsterId,
                                       std::vector<data::Crafting::CraftingStep> steps) {
  for (auto& step : steps) {
    for (int i = 0; i < step.Quantity; ++i) {
      if (!co_await exchangeMaterials(monsterId, step.MaterialTier, false)) co_return false;
    }
  }
  co_return true;
}
}  // namespace GameLogic
