#pragma once
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;

// A character in the fight. The Ref becomes empty when this life of the character is over, even if the pool
// uses the object again.
using Fighter = Ref<CharacterInstance>;
}  // namespace GameLogic
