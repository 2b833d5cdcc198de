#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// Switches that make the fight wait. Later modules, such as screens, hold them; without screens few are held.
// docs/systems.md lists who holds them, and what else can stop the game.
struct GameplayHolds {
  // The fight stands still. Take it with holdFight(), which also changes the phase of the run.
  Switch fight;
  bool isFightDue = false;  // true: the run goes on to ACTION as soon as no token holds the fight
  // Held while a menu is open or about to open, and while a banner is shown. A boss that comes by itself
  // waits.
  Switch bossMustWait;
  // Held while a transition to another district is shown. No defenders appear.
  Switch transition;
  // Held during scenes that the player must not miss, and during lessons. The time of a frenzy stands still.
  Switch rageMustWait;
  // Held while the collection is open. The player cannot switch to another monster.
  Switch squadMustStay;
  // Held while one monster takes another one's place in the fight.
  Switch swapping;
  // Held by a Deal until it is paid or given back. No other deal can open, and the profile is not saved.
  Switch deal;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
