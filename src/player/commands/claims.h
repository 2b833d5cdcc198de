#pragma once
#include <functional>
#include <optional>

#include "engine/scene/routine.h"
#include "online/requests.h"
#include "player/commands/rewards.h"

namespace data {
enum class RewardSourceType : int;
}

// Commands that claim the player's rewards. A returned list contains what to show him, and is empty if the
// claim fails.
namespace GameLogic {
Routine<std::vector<Reward>> CmdClaimRewards(std::vector<Ref<Reward>>, Ceremony);
// Claims all unclaimed rewards that come from this source.
Routine<std::vector<Reward>> CmdClaimRewards(data::RewardSourceType, Ceremony);

// Asks for unclaimed rewards up to `attempts` times, until the server has one (from `expected`, if set).
Routine<> CmdRefreshUnclaimedRewards(int attempts, std::optional<data::RewardSourceType> expected = {},
                                     double preDelay = 0);  // seconds before the first request

// Claims a present on the road, the map of all cities. The presents are numbered from 1.
Routine<std::vector<Reward>> CmdClaimPresent(int number);
Routine<std::vector<Reward>> CmdClaimLetter(std::string guid);   // claims the rewards in a letter
Routine<std::vector<Reward>> CmdClaimEventRewards(int eventId);  // claims the rewards of a hunt that is over

// ---- Rewards for watching videos
namespace GameBonusUtils {
// The names of these rewards in the statistics.
constexpr const char *TRACKING_COIN_BONUS = "Coin Bonus", *TRACKING_SINGLE_BONUS = "Single Game Bonus",
                     *TRACKING_BUNDLE_BONUS = "Bundle Game Bonus", *TRACKING_STORE_BONUS = "Store IVI",
                     *TRACKING_CONSOLATION_COINS = "Consolation Coins";
// Returns the coins for a player who has not watched a video to its end.
Reward GetConsolationReward();
}  // namespace GameBonusUtils

// Gives the player this reward for a video. If he has stopped it, pass `cancelled` and a smaller reward.
Routine<bool> CmdClaimIVIReward(online::requests::IVIType, bool cancelled, Reward, std::string trackingId);
Routine<> CmdRefreshIVIState();

// ---- Offline earnings

// The name of offline earnings in the statistics.
constexpr const char* TRACKING_AWAY = "defeating_entities_afk";

// Pays the player his offline earnings, and adds them to `Shop::UnshownEarnings` for the welcome screen.
void CmdClaimPassiveRewards();
// Pays the coins of the offline earnings a second time, after the player has watched a video on the welcome
// screen.
void CmdClaimPassiveRewardsAgain();
}  // namespace GameLogic
