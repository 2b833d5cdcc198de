#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// Each switch stops a part of the game while somebody holds a token of it. docs/systems.md lists the holders.
struct GameplayHolds {
  // Held while the fight stands still. To hold it, call holdFight(), which also changes the phase of the run.
  Switch fight;
  bool isFightDue = false;  // whether a fight begins when the last token of holdFight() is released
  // Held while a boss must not come by itself, for example because a menu is open.
  Switch bossMustWait;
  // Held while no new group of defenders may appear, for example during some transitions.
  Switch transition;
  // Held while the time of a frenzy must not run down, for example during most lessons.
  Switch rageMustWait;
  // Held while the collection is open. The player cannot switch to another monster.
  Switch squadMustStay;
  // Held while one monster takes another one's place in the fight.
  Switch swapping;
  // Held by a Deal until the purchase is paid or cancelled. Meanwhile no other deal can open.
  Switch deal;
  // Held by most deals, so that the player cannot leave the open menu: it will show what he gets.
  Switch menuMustStay;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
