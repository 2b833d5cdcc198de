#pragma once
#include "engine/fields/fields.h"
#include "logic/characters/character_instance.h"

namespace DevTools {
// Movements that every monster has besides its skills.
ENUM(Move, none, walk, run, turn, attack, hurt, death, arrival, cheer)

// Makes the character do this movement, by means of the game's rules. Call it each frame. `seconds` is the
// time since the movement began, `frame` the length of the frame.
void perform(Move, GameLogic::CharacterInstance&, double seconds, double frame);
}  // namespace DevTools
