#pragma once
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;

// A character in the fight; empty once the character has been removed.
using Fighter = Ref<CharacterInstance>;
}  // namespace GameLogic
