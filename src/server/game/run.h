#pragma once
#include "server/game/visit.h"

namespace server {
// Gives the player the chests of all bosses that he has beaten since the last call. They follow from his
// district. So call this after everything that changes it: a victory, a save, a login, the end of a frenzy.
// In a hunt the bosses are counted, too. Returns whether there were any.
bool grantBossRewards(Visit&);

// Moves what is left of a frenzy from hunts that are over to the story. Call this when the player begins to
// play the story, or returns to it.
void moveFrenzyToStory(Visit&);

// Call this at each login. In a run that has had no chests yet, bosses count from the current district on.
void beginRun(Visit&);
}  // namespace server
