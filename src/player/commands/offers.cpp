#include "player/commands/offers.h"

#include "data/config/ui.h"
#include "data/enums/chest_type.h"
#include "player/commands/ask.h"
#include "player/commands/claims.h"
#include "player/game_state.h"
#include "player/profile/player.h"

namespace GameLogic {
constexpr auto purchaseChest = data::ChestType::MysterySpecialOffer;

Routine<bool> CmdRequestPaidGoods(std::string offerId) {
  co_return (co_await WaitForRequest(online::requests::BuyOffer{offerId})).has_value();
}

bool hasUnclaimedPurchases() { return player().shop.getUnclaimedRewardCount(purchaseChest) > 0; }

Routine<std::vector<Reward>> CmdClaimPurchases() {
  co_return co_await CmdClaimRewards(player().shop.GetUnclaimedRewardsFromChestType(purchaseChest),
                                     {.words = App::ConfigUi::CeremonyEntries::FOMO_PURCHASE});
}
}  // namespace GameLogic
