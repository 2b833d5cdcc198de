#pragma once
#include "server/game/visit.h"

namespace server {
// Gives the player chests for newly beaten bosses. Returns false if no new victory over a boss was counted.
bool grantBossRewards(Visit&);

// Moves the remaining frenzy time of ended hunts to the story. Call this when the player enters the story.
void moveFrenzyTimeToStory(Visit&);

// Gives the player the boss chests that are due. Call this at each login.
void grantChestsAtLogin(Visit&);
}  // namespace server
