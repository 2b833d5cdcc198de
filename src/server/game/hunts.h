#pragma once
#include "server/game/visit.h"

namespace server {
// All news of hunts, among them whose profile is played.
void tellOfHunts(Visit&);

// Whoever was in a hunt that has ended finds the story again.
void endHuntIfOver(Visit&);
}  // namespace server
