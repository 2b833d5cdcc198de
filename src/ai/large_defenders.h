#pragma once
#include <optional>

#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

// Where tanks and other large defenders stop to attack, so that they hide neither their target nor the street
// from the camera.
namespace AiView {
using GameLogic::CharacterInstance;

// A character with at least this radius hides others and blocks their way.
constexpr float largeRadius = 1;

// Whether this is a defender with at least `largeRadius`. Bosses are none.
bool isLargeDefender(const CharacterInstance&);
// Returns how many large friends of the character attack the target from this side, or will be there first.
// `side`: -1 is west, 1 is east.
int othersAtSide(const CharacterInstance&, const CharacterInstance& target, float side);
// Returns where a large defender goes next to attack the target; nothing if there is no free place for it.
std::optional<Vector3> nextStopOf(const CharacterInstance& defender, const CharacterInstance& target);
// Whether a large defender that has the target in range must go on: to the target's side, or to let others
// reach the target. It shoots on the way. False for all other characters.
bool mustGoOnToItsPlace(const CharacterInstance&, const CharacterInstance& target);
}  // namespace AiView
