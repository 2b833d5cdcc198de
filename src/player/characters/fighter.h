#pragma once
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;

// A character in the fight. The Ref becomes empty when the character returns to its pool.
using Fighter = Ref<CharacterInstance>;
}  // namespace GameLogic
