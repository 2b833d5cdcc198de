#pragma once
#include "server/game/visit.h"

namespace server {
// The bosses that have fallen follow from how far the player is. Whatever tells of that (a victory, a save, a
// login, the end of a frenzy) ends here: each boss between the last one that has left his chest and the last
// district that is won leaves his now. In a hunt he is counted, too. True if there was any.
bool grantBossRewards(Visit&);

// As a game begins in the city, or comes home. What the end of a hunt has cut off of a frenzy goes on there.
void moveFrenzyToStory(Visit&);

// At each login. In a run that has left no chest yet they count from here on.
void beginRun(Visit&);
}  // namespace server
