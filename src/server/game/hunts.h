#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds to the answer the current and next hunt, and those with unclaimed prizes.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer and, during a hunt, the hunts.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Takes the player out of an ended hunt unless his game is still running.
void leaveEndedHunt(Visit&, bool isSameSession);

// Counts a beaten boss in the hunt; returns false if too many come too fast.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the hunt cards among these rewards, and returns their hashes.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
