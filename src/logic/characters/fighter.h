#pragma once
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;

// Whoever fights, for as long as this life of his lasts.
using Fighter = Ref<CharacterInstance>;
}  // namespace GameLogic
