#pragma once
#include "data/tables/ids.h"
#include "engine/content/check.h"

namespace data {
// Prices that the game and the server look up by name.
inline const Needed<CostId> summonPrice("cost_gacha_single"), manySummonsPrice("cost_gacha_multi"),
    respecPrice("cost_skill_tree_respec");

// `consolationReward`: coins for a player who stops a video early. `coinGift`: coins that a player gets
// without a video.
inline const Needed<RewardId> consolationReward("gameplay_ivi_cancel_reward"),
    coinGift("gameplay_gift_reward_soft_currency");
}  // namespace data
