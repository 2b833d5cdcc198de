#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds to the answer the present hunt, the next one, and ended ones with an unclaimed prize. Also says which
// hunt the player plays.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer. If the player is in a hunt, first calls sendHunts(), because the
// data of the hunt says which rewards are cards.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Call this at each login: moves the player from an ended hunt to the story. With `isSameSession` he stays,
// because the running game has to save first.
void updateHuntAtLogin(Visit&, bool isSameSession);

// Gives the player a point and rewards for this district's boss in the present hunt. Returns false if he
// cannot have beaten the boss yet.
bool countBossUnlessTooEarly(Visit&, int district);

// Gives the player the buffs of the hunt cards among the rewards `opened`, which he claims. Returns the
// hashes of these cards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
