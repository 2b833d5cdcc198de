#pragma once
#include "engine/system/token.h"

namespace GameLogic {
// Switches that stop a part of the game, such as the fight, while somebody holds a token of them. Most are
// held by other modules, such as the screens. docs/systems.md lists who holds them, and what else can stop
// the game.
struct GameplayHolds {
  // Held while the fight stands still. Take it with holdFight(), which also changes the phase of the run.
  Switch fight;
  bool isFightDue = false;  // whether the fight begins or goes on when nobody holds `fight` any more
  // Held while a menu is open or about to open, while a banner is shown, and while the player gets the
  // rewards of a chest. Bosses that come by themselves wait meanwhile.
  Switch bossMustWait;
  // Held during transitions that must not be interrupted, such as the change of the district, and while the
  // monster cheers after the last defender has died. While it is held, no new defenders appear.
  Switch transition;
  // While it is held, the remaining time of a frenzy does not run down. Held during transitions that must not
  // be interrupted, and during lessons, except those with m_isContextual.
  Switch rageMustWait;
  // Held while the collection is open. The player cannot switch to another monster.
  Switch squadMustStay;
  // Held while one monster takes another one's place in the fight.
  Switch swapping;
  // Held by a Deal until the purchase is paid or cancelled. Meanwhile no other deal can open, and the profile
  // is not copied to the device.
  Switch deal;
};
GameplayHolds& gameplayHolds();
}  // namespace GameLogic
