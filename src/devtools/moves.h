#pragma once
#include "engine/fields/fields.h"
#include "fight/characters/character_instance.h"

namespace DebugView {
// Movements that every monster has besides its skills.
ENUM(Move, none, walk, run, turn, attack, hurt, death, arrival, cheer)

// Plays this movement, which began `sinceStart` seconds ago. Call it each frame, which lasts `frameLength`
// seconds.
void continueMove(Move, GameLogic::CharacterInstance&, double sinceStart, double frameLength);
}  // namespace DebugView
