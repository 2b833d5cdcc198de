#pragma once
#include "server/game/visit.h"

namespace server {
// Gives the player a chest for each boss that he has beaten since the last call, but none while he has 2000
// unclaimed rewards. In a hunt, each boss also counts as a point. Returns whether there were any bosses.
//
// The server learns from the player's district which bosses he has beaten. So call this after everything that
// changes the district: a victory, a save, a login, the end of a frenzy.
bool grantBossRewards(Visit&);

// Moves the remaining time of frenzies from ended hunts to the story. Call this when the player begins to
// play the story, or returns to it.
void moveFrenzyToStory(Visit&);

// Gives the player the boss chests that are due. Call this at each login. At his first login in the story or
// in a hunt, the districts before the current one bring no chests.
void grantChestsAtLogin(Visit&);
}  // namespace server
