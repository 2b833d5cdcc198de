#include "fight/commands/potions.h"

#include "data/balance/config_meta.h"
#include "data/enums/potion_type.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/commands/deal.h"
#include "player/commands/rewards.h"

namespace GameLogic {
Price priceOfPotion(data::PotionType type) {
  using namespace App::ConfigMeta;
  const double gems = type == data::PotionType::Revive
                          ? activeRun() ? activeRun()->getCurrentRevivePrice() : 0
                      : type == data::PotionType::Frenzy ? CONSUMABLE_PURCHASE_FRENZY_POTION_DIAMOND_COST
                      : type == data::PotionType::Boss   ? CONSUMABLE_PURCHASE_BOSS_TICKET_DIAMOND_COST
                                                         : 0;
  return priceInGems(gems, "Potion_" + std::string(nameOf(type)));
}

void CmdBuyPotion(data::PotionType type, const Price& price) {
  if (!payAtOnce(price)) return;
  Reward potion;
  potion.addPotionDrop(type, 1);
  CmdConsumeReward(potion);
}
}  // namespace GameLogic
