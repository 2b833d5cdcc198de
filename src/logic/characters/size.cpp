#include "logic/characters/size.h"

#include "logic/characters/character_instance.h"

namespace GameLogic {
float sizeOf(Fighter one) { return one ? one->EvoScale() + 0.5f : 1; }
}  // namespace GameLogic
