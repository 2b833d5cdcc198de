#pragma once
#include "engine/scene/bounds.h"
#include "player/characters/fighter.h"

// Sizes and distances from which the cameras of boss fights compute where they stand.
namespace PlayerView {
// The camera moves farther away if the scale of the monster's model is above this.
constexpr float normalMonsterScale = 0.5f;

float sizeOf(GameLogic::Fighter);  // returns the scale of the character's view
// Returns the box that the character's model fills while no animation moves it. The box is in metres,
// relative to the character's position. It is empty if the character has no model.
Bounds modelBoundsOf(GameLogic::Fighter);

// Returns the point where the leader's blow meets the boss. It lies before both bodies, as the camera sees
// them, so that neither hides what is shown there.
Vector3 contactWithBoss(GameLogic::Fighter leader, GameLogic::Fighter boss);

// Returns up to which distance from the middle of the street, in metres, no house is in the way of a camera
// at this height.
float freeOfHousesAt(float height);
// Returns the camera's offset from the place that it shows, changed so that the camera stays between the
// houses. `placeX`: x of that place. The result's z gets the sign of `zSign`.
Vector3 offsetBetweenHouses(Vector3 offset, float placeX, float zSign);
}  // namespace PlayerView
