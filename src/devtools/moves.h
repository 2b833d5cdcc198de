#pragma once
#include "engine/fields/fields.h"
#include "logic/characters/character_instance.h"

namespace DevTools {
// What every monster can do, beside its skills.
ENUM(Move, none, walk, run, turn, attack, hurt, death, arrival, cheer)

// Lets the rules make somebody do it. Called each frame; `seconds` have passed since it began, and begins at
// 0.
void perform(Move, GameLogic::CharacterInstance&, double seconds, double frame);
}  // namespace DevTools
