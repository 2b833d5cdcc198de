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

// Whether the player still plays the profile of a hunt that is over.
bool isInEndedHunt(Visit&);

// Call this at each login. If the player's hunt is over and his session is new, he plays the story from now
// on. If his session is the same, the game returns to the story by itself: it may first have to save
// something from the hunt. If the hunt still runs, its claimed cards are removed from the news.
void updateHuntAtLogin(Visit&, bool isSameSession);

// Counts the boss of this district for the hunt that is played: the player gets a point, and the rewards of
// the milestones that he reaches. Returns false if he cannot have beaten the boss yet. If the hunt is over,
// returns true without a point.
bool countBossUnlessTooEarly(Visit&, int district);

// Call this when the player claims rewards. Gives him the buffs of those that are cards of the hunt, and
// returns the hashes of these cards. They stay in PendingRewards until the next login, because the game shows
// them from there.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
