#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds hunts to the answer: the present one, the next one, and ended ones with an unclaimed prize.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer. If the player is in a hunt, calls sendHunts() first.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Takes the player out of a hunt that has ended. If `isSameSession` is true, his game is still running, and
// does so itself.
void leaveEndedHunt(Visit&, bool isSameSession);

// In a running hunt, gives the player a point and rewards for this district's boss. Returns false if he has
// beaten too many bosses in too short a time.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the buffs of the hunt cards among the rewards `opened`. Returns the hashes of these cards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
