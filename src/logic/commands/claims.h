#pragma once
#include <functional>
#include <optional>

#include "engine/scene/routine.h"
#include "logic/commands/rewards.h"
#include "online/requests.h"

namespace data {
enum class RewardSourceType : int;
}

// Commands that claim the player's rewards. The returned lists contain what to show him.
namespace GameLogic {
Routine<std::vector<Reward>> CmdClaimRewards(std::vector<Ref<Reward>>, Ceremony);
// Claims all unclaimed rewards that come from this source.
Routine<std::vector<Reward>> CmdClaimRewards(data::RewardSourceType, Ceremony);

// Asks for unclaimed rewards until the server has one, at most `attempts` times.
Routine<> CmdRefreshUnclaimedRewards(int attempts, std::optional<data::RewardSourceType> expected = {},
                                     double preDelay = 0);  // seconds before the first request

// Claims a present that the player has reached on the map. The first one has number 1.
Routine<std::vector<Reward>> CmdClaimPresent(int number);
Routine<std::vector<Reward>> CmdClaimLetter(std::string guid);   // claims the rewards in a letter
Routine<std::vector<Reward>> CmdClaimEventRewards(int eventId);  // claims the rewards of a hunt that is over

// ---- Rewards for watching videos. The strings are their names in the statistics
constexpr const char *TRACKING_COIN_BONUS = "Coin Bonus", *TRACKING_SINGLE_BONUS = "Single Game Bonus",
                     *TRACKING_BUNDLE_BONUS = "Bundle Game Bonus", *TRACKING_STORE_BONUS = "Store IVI",
                     *TRACKING_CONSOLATION_COINS = "Consolation Coins";
// Gives the player this reward for a video. If he has cancelled it, pass GetConsolationReward().
Routine<bool> CmdClaimIVIReward(online::requests::IVIType, bool cancelled, Reward, std::string trackingId);
Routine<> CmdRefreshIVIState();
Reward GetConsolationReward();

// ---- Offline earnings

// The name of offline earnings in the statistics.
constexpr const char* TRACKING_AWAY = "defeating_entities_afk";

// Pays the player his offline earnings, which are shown to him later.
void CmdGrantOfflineEarnings();
// Pays the offline earnings a second time, as the reward for a video.
void CmdDoublePassiveRewards();
}  // namespace GameLogic
