#pragma once
#include "server/game/visit.h"

namespace server {
// Gives the player chests for beaten bosses; returns false if none are new.
bool grantBossRewards(Visit&);

// Moves the remaining frenzy time of ended hunts to the story.
void moveFrenzyToStory(Visit&);

// Gives the player the boss chests that are due. Call this at each login.
void grantChestsAtLogin(Visit&);
}  // namespace server
