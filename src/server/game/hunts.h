#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds to the answer the current and next hunt, and those with unclaimed prizes.
void sendHunts(Visit&);
// Adds the player's unclaimed rewards to the answer and, if he is in a hunt, data on hunts.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Takes the player out of an ended hunt at a login, but not if his running game logs in again.
void leaveEndedHunt(Visit&, bool isSameSession);

// Counts a beaten boss in the hunt; returns false if too many come too fast.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the hunt buffs in `opened`, and returns the hashes that identify these rewards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
