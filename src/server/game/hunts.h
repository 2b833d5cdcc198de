#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds hunts to the answer: the present one, the next one, and ended ones with an unclaimed prize.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer. If the player is in a hunt, calls sendHunts() first.
void sendPendingRewardsAndHunts(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Takes the player out of a hunt that has ended, unless his game still runs. In a running hunt, removes
// claimed rewards from the list of pending ones.
void updateHuntAtLogin(Visit&, bool isStillPlaying);

// Counts a beaten boss in a running hunt, and adds rewards for milestones. Returns false if bosses are beaten
// too fast.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the buffs of the hunt cards among the rewards `opened`. Returns the hashes of these cards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
