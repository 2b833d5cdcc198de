#pragma once
#include <set>

#include "server/game/rewards.h"

namespace server {
// All news of hunts, among them whose profile is played.
void sendHunts(Visit&);
// What waits to be opened. In a hunt its news go along: they say which chest holds a card.
void tellOfChests(Visit&);

// He plays the profile of a hunt that is over.
bool isInEndedHunt(Visit&);

// At each login. Whoever was in a hunt that has ended finds the story again; but a game that only comes back
// goes home by itself, since it may hold what was won there and is not saved yet.
void beginInHunt(Visit&, bool isSameSession);

// The boss of this district has fallen in the hunt that is played: a point, and at some numbers a milestone's
// reward. False if he cannot have fallen yet.
bool countBoss(Visit&, int district);

// The player opens rewards. Where one stands for a card, he holds its buff from now on, and the card stays in
// the news until the next login, since the game looks there for what it shows. Gives the hashes of these.
std::set<std::string> takeCards(Visit&, const Rewards& opened);
}  // namespace server
