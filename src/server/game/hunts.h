#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Adds to the answer the hunt that runs, the next one, and those that are over but whose prize the player has
// not claimed yet. Each hunt comes with the player's state in it and, once it has begun, with its
// leaderboard. Also says which hunt the player plays.
void sendHunts(Visit&);
// Adds the unclaimed rewards to the answer. If the player is in a hunt, first calls sendHunts(), because the
// data of the hunt says which rewards are cards.
void sendHuntsAndRewards(Visit&);

// Whether the player is still in a hunt although its time is over.
bool isInEndedHunt(Visit&);

// Call this at each login. If the player is in a hunt that is over, moves him to the story, unless
// `isSameSession` is true: the game is then still running, and leaves the hunt by itself after it has saved.
// If the hunt is not over, removes the cards that he has claimed from the list of pending rewards.
void updateHuntAtLogin(Visit&, bool isSameSession);

// Counts the boss of this district for the hunt that is played: the player gets a point, and the rewards of
// the milestones that he reaches. Returns false if he cannot have beaten the boss yet. If the hunt is over,
// returns true without a point.
bool countBossUnlessTooEarly(Visit&, int district);

// Call this when the player claims the rewards `opened`. Some of them can be cards of a hunt: gives him the
// buffs on these cards, and returns the hashes of the cards. The cards stay in PendingRewards until the next
// login, because the game shows them from there.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
