#pragma once
#include "engine/scene/bounds.h"
#include "player/characters/fighter.h"

// Sizes and distances from which the cameras of boss fights compute where they stand.
namespace PlayerView {
float sizeOf(GameLogic::Fighter);  // returns the scale of the character's view
// Returns the box that the character's model fills while no animation moves it. The box is in metres,
// relative to the character's position. It is empty if the character has no model.
Bounds modelBoundsOf(GameLogic::Fighter);

// Returns the point where the leader's blow meets the boss. It lies before both bodies, as the camera sees
// them, so that neither hides what is shown there.
Vector3 contactWithBoss(GameLogic::Fighter leader, GameLogic::Fighter boss);
}  // namespace PlayerView
