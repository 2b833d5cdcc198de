#pragma once
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

// How the squad's monsters get to their places round a boss, which placeAgainstBoss() chooses.
namespace AiView {
using GameLogic::CharacterInstance;

bool isSquadAgainstBoss(const CharacterInstance&, const CharacterInstance& target);
// Whether the monster must go to its place, because it is too far away and the place is free, or will soon
// be. `isOnItsWay`: whether it goes there already.
bool mustTakePlace(const CharacterInstance& monster, const CharacterInstance& boss, bool isOnItsWay);
// Whether the boss or another monster of the squad stands between the monster and this place.
bool isWayBlocked(const CharacterInstance& monster, const CharacterInstance& boss, Vector3 place);
// Whether the character is a boss that should stand still, because its target is walking and at most a few
// steps out of reach.
bool waitsForSquad(const CharacterInstance&, const CharacterInstance& target);
// Lets the monster leap to its place. Monsters that stand there leap to their own places.
void leapToPlace(CharacterInstance& monster, const CharacterInstance& boss);
}  // namespace AiView
