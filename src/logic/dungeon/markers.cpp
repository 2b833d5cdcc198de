#include "logic/dungeon/markers.h"

namespace GameLogic {
DEFINE_COMPONENT(MarkerSpawnPoint)
}  // namespace GameLogic
