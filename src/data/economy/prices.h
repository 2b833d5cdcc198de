#pragma once
#include "data/economy/costs.h"
#include "engine/content/check.h"

namespace data {
// The prices that game and server ask for by name.
inline const Needed<RowOf<CostData>> summonPrice("cost_gacha_single"), manySummonsPrice("cost_gacha_multi"),
    respecPrice("cost_skill_tree_respec");

// The same for rewards: for who leaves a video early, and for who finds none.
inline const Needed<RowOf<RewardsData>> consolationReward("gameplay_ivi_cancel_reward"),
    coinGift("gameplay_gift_reward_soft_currency");
}  // namespace data
