#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// Switches by which later modules, such as screens, make the rules wait. Without screens nobody holds them.
struct GameplayHolds {
  // Held while a menu is open or about to open, and while a banner is shown. A boss that comes by itself
  // waits.
  Switch bossMustWait;
  // Held while a transition to another district is shown. No defenders appear.
  Switch transition;
  // Held during scenes that the player must not miss, and during lessons. The time of a frenzy stands still.
  Switch rageMustWait;
  // Held while the collection is open. The player cannot switch to another monster.
  Switch squadMustStay;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
