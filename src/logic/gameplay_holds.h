#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// What the rules ask of the rooms below them. Where nobody shows the game, nothing is in their way.
struct GameplayHolds {
  // Held while a menu is open or on its way, and while a banner is read: a boss that comes by himself waits.
  Switch bossMustWait;
  // Held while the way to another district is shown: no defenders come.
  Switch transition;
  // Held during what must not be missed, and while a lesson runs: the squad's rage does not run out
  // meanwhile.
  Switch rageMustWait;
  // Held while the collection is open: nobody takes the monster's place.
  Switch squadMustStay;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
