#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds hunts to the answer: the present one, the next one, and ended ones with an unclaimed prize.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer. In a hunt, its data comes first: it says which rewards are cards.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Moves the player from an ended hunt to the story. With `isSameSession` he stays: his game must save first.
void updateHuntAtLogin(Visit&, bool isSameSession);

// Gives the player a point and rewards for this district's boss. Returns false if it is too early for that.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the buffs of the hunt cards among the rewards `opened`. Returns the hashes of these cards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
