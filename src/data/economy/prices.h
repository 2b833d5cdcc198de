#pragma once
#include "data/tables/ids.h"
#include "engine/content/check.h"

namespace data {
// The prices that game and server ask for by name.
inline const Needed<CostId> summonPrice("cost_gacha_single"), manySummonsPrice("cost_gacha_multi"),
    respecPrice("cost_skill_tree_respec");

// The same for rewards: for who leaves a video early, and for who finds none.
inline const Needed<RewardId> consolationReward("gameplay_ivi_cancel_reward"),
    coinGift("gameplay_gift_reward_soft_currency");
// What a mission pays: behind the last rank gems in place of experience, which is of no use there.
inline const Needed<RewardId> missionExperience("mission_xp_3"), missionGems("mission_gems");
inline std::string_view missionReward(std::string_view reward, bool isAtLastRank) {
  return isAtLastRank && reward == std::string_view(missionExperience) ? missionGems : reward;
}
}  // namespace data
