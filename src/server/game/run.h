#pragma once
#include "server/game/visit.h"

namespace server {
// Gives the player chests for the bosses that he has beaten since the last call, and returns whether there
// were any. Call this after each change of his district.
bool grantBossRewards(Visit&);

// Moves the remaining time of frenzies from ended hunts to the story. Call this when the player begins to
// play the story, or returns to it.
void moveFrenzyToStory(Visit&);

// Call this at each login: gives the player the boss chests that are due. At the first login in the story or
// a hunt, earlier districts bring none.
void grantChestsAtLogin(Visit&);
}  // namespace server
