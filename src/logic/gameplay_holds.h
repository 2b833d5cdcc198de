#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// Each switch stops a part of the game while somebody holds one of its tokens.
struct GameplayHolds {
  // Held while the fight stands still. Take its token only with holdFight().
  Switch fight;
  bool isFightDue = false;  // whether a fight begins when the last token of holdFight() is released
  // Held while no boss may come by itself, for example because a menu is open.
  Switch bossMustWait;
  // Held while no new defenders may appear, for example during a transition.
  Switch transition;
  // Held while the time of a frenzy must not run down, for example during most lessons.
  Switch rageMustWait;
  // Held while the collection is open. The player cannot switch to another monster.
  Switch squadMustStay;
  // Held while one monster takes another one's place in the fight.
  Switch swapping;
  // Held by a Deal until the purchase is paid or cancelled.
  Switch deal;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
