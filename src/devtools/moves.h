#pragma once
#include "engine/fields/fields.h"
#include "logic/characters/character_instance.h"

namespace DevTools {
// Movements that every monster has besides its skills.
ENUM(Move, none, walk, run, turn, attack, hurt, death, arrival, cheer)

// Plays this movement, which began `seconds` ago. Call it each frame, which lasts `frame` seconds.
void perform(Move, GameLogic::CharacterInstance&, double seconds, double frame);
}  // namespace DevTools
