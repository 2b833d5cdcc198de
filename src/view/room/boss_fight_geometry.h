#pragma once
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// Returns the point where the leader's blow meets the boss. It lies before both bodies, as the camera sees
// them, so that neither hides what is shown there.
Vector3 contactWithBoss(GameLogic::Fighter leader, GameLogic::Fighter boss);
}  // namespace PlayerView
