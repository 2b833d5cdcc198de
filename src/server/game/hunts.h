#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// Sends all news of hunts, and which hunt's profile is played.
void sendHunts(Visit&);
// Sends the unclaimed rewards. In a hunt also its news, because they say which reward is a card.
void sendChests(Visit&);

// Whether the player still plays the profile of a hunt that is over.
bool isInEndedHunt(Visit&);

// Call this at each login. If the player's hunt is over, a new session leads him back to the story. With the
// same session, the game returns to the story by itself: it may have something from the hunt that is not
// saved yet.
void updateHuntAtLogin(Visit&, bool isSameSession);

// Counts the boss of this district for the hunt that is played: the player gets a point, and the rewards of
// the milestones that he reaches. Returns false if he cannot have beaten the boss yet.
bool countBoss(Visit&, int district);

// Call this when the player claims rewards. If one is a card of the hunt, gives him its buff. The card stays
// in the news until the next login, because the game shows it from there. Returns the hashes of the cards.
std::set<std::string> claimCards(Visit&, const Rewards& opened);
}  // namespace server
