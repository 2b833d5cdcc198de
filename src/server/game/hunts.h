#pragma once
#include "server/game/visit.h"

namespace server {
// All news of hunts, among them whose profile is played.
void tellOfHunts(Visit&);

// Whoever was in a hunt that has ended finds the story again.
void endHuntIfOver(Visit&);

// A boss has fallen in the hunt that is played: a point, and at some numbers a milestone's reward.
void countBoss(Visit&);

// The player has opened a reward. If it stands for a card, he holds the buff from now on.
void takeCard(Visit&, std::string_view rewardHash);
}  // namespace server
