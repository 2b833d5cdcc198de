#pragma once
#include <functional>
#include <optional>

#include "engine/scene/routine.h"
#include "logic/commands/rewards.h"
#include "online/requests.h"

namespace data {
enum class RewardSourceType : int;
}

// Rewards that the game server gives. Each is the player's when the answer comes, and is then to be shown.
// Without an answer nothing changes, and the fight goes on.
namespace GameLogic {
// Of those that wait for the player.
Routine<std::vector<Reward>> CmdClaimRewards(std::vector<Ref<Reward>>, Ceremony);
Routine<std::vector<Reward>> CmdClaimRewards(data::RewardSourceType, Ceremony);

// Asks for them until some are there, or some from this source: so many times, and longer apart each time.
Routine<> CmdRefreshUnclaimedRewards(int attempts, std::optional<data::RewardSourceType> expected = {},
                                     double preDelay = 0);

Routine<std::vector<Reward>> CmdClaimPresent(int number);        // of the road, from 1
Routine<std::vector<Reward>> CmdClaimLetter(std::string guid);   // what lies in it
Routine<std::vector<Reward>> CmdClaimEventRewards(int eventId);  // of a hunt that is over

// ---- for videos, by the names under which they are counted
constexpr const char *TRACKING_COIN_BONUS = "Coin Bonus", *TRACKING_SINGLE_BONUS = "Single Game Bonus",
                     *TRACKING_BUNDLE_BONUS = "Bundle Game Bonus", *TRACKING_STORE_BONUS = "Store IVI",
                     *TRACKING_CONSOLATION_COINS = "Consolation Coins";
// What the player was promised, or what is given in its place. False if the server refuses.
Routine<bool> CmdClaimIVIReward(online::requests::IVIType, bool cancelled, Reward, std::string trackingId);
Routine<> CmdRefreshIVIState();
Reward GetConsolationReward();

constexpr const char* TRACKING_AWAY = "defeating_entities_afk";  // the same for what follows

// ---- what the monsters earned while nobody played. It is the player's from the moment the server tells it;
// Shop::UnshownEarnings keeps it until it has been shown.
void CmdGrantOfflineEarnings();
void CmdDoublePassiveRewards();  // for a video
}  // namespace GameLogic
