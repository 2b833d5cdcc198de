#include "fight/commands/super_frenzy.h"

#include "core/numbers/lang_util.h"
#include "data/balance/curves.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/gameplay.h"
#include "player/binder.h"
#include "player/items/item_instance.h"
#include "player/profile/player.h"
#include "player/rewards/drops.h"

namespace GameLogic {
namespace {
// Raises a lower rank to the minimum of a super frenzy.
void BalanceItemRank(ItemInstance& item) {
  item.Rank = std::max(item.Rank, App::ConfigMeta::BalancedItemRank());
}

// Gives the player a random item of this type and rarity, and returns it; none if there is no such item.
Ref<ItemInstance> GainRandomItem(Player& player, data::ItemType type, int rarity) {
  const auto kinds = getItemsOfRarity(rarity, type);
  if (kinds.empty()) return {};
  ItemInstance& item =
      player.collection.Items.emplace_back(createItem(player, LangUtil::GetRandomValueFromList(kinds), 1));
  item.Unlocked = item.InspectedByPlayer = true;
  BalanceItemRank(item);
  return item;
}
}  // namespace

void CmdStartSuperFrenzy(SuperFrenzyStartMethod method, int startFloor, int targetFloor) {
  SuperFrenzySystem& frenzy = *Binder::SuperFrenzySystem;
  if (frenzy.Active) return;
  Player& player = GameLogic::player();
  frenzy.UnlockedItemInstances.clear();
  if (method == SuperFrenzyStartMethod::PostRetirement) {
    const auto rarities = getAllowedItemRarities(targetFloor, ChestDropType::RetirementBoost);
    for (const auto type : {data::ItemType::Weapon, data::ItemType::Armor, data::ItemType::Cloak}) {
      const auto item = rarities.empty()
                            ? nullptr
                            : GainRandomItem(player, type, LangUtil::GetRandomValueFromList(rarities));
      if (item) frenzy.UnlockedItemInstances.push_back(item);
    }
  }
  for (auto& item : player.squad.Items) {
    if (item) BalanceItemRank(*item);
  }
  frenzy.Active = true;
  frenzy.IsAfterPrestige = method == SuperFrenzyStartMethod::PostRetirement;
  frenzy.StartFloor = startFloor;
  frenzy.TargetFloor = targetFloor;
  CmdChangeGameplayState(GameplayState::SUPER_FRENZY_START);
}

void CmdEndSuperFrenzy() {
  SuperFrenzySystem& frenzy = *Binder::SuperFrenzySystem;
  if (!frenzy.Active) return;
  frenzy.Active = frenzy.IsAfterPrestige = false;
  frenzy.StartFloor = frenzy.TargetFloor = 0;
  frenzy.UnlockedItemInstances.clear();
  CmdChangeGameplayState(GameplayState::SUPER_FRENZY_END);
}
}  // namespace GameLogic
