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
// `missionExperience`: the experience that a mission gives players of high ranks. At the last rank it would
// be useless, so a player gets `missionGemsAtLastRank` instead.
inline const Needed<RewardId> missionExperience("mission_xp_3"), missionGemsAtLastRank("mission_gems");
inline std::string_view missionReward(std::string_view reward, bool isAtLastRank) {
  return isAtLastRank && reward == std::string_view(missionExperience) ? missionGemsAtLastRank : reward;
}
}  // namespace data
