#pragma once
#include <optional>

#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

// Where tanks and other large characters stop to attack, so that they hide neither their target nor the
// street from the camera.
namespace AiView {
using GameLogic::CharacterInstance;

// A character with at least this radius hides others and blocks their way.
constexpr float largeRadius = 1;

// Whether this is a large defender. Bosses are none.
bool isMachine(const CharacterInstance&);
// Returns how many large friends of the character attack the target from this side, or will be there first.
// `side`: -1 is west, 1 is east.
int othersAtSide(const CharacterInstance&, const CharacterInstance& target, float side);
// Returns where the machine drives next to attack the target; nothing if it has no place of its own.
std::optional<Vector3> nextStopOfMachine(const CharacterInstance& machine, const CharacterInstance& target);
// Whether a machine that has the target in range must drive on: to the target's side, or to let others reach
// the target. It shoots on the way. False for all other characters.
bool mustMachineDriveOn(const CharacterInstance&, const CharacterInstance& target);
}  // namespace AiView
