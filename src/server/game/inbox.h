#pragma once
#include "server/game/visit.h"

namespace server {
// Puts the letters that are due into the player's inbox. At a login, `away` is the time since his last save,
// in seconds.
void addDueLetters(Visit&, int64_t away = 0);
// Adds the player's letters to the answer, except expired ones and those whose gift is claimed. Also adds the
// offers that he has bought.
void sendInbox(Visit&);

// Sends this player a letter with a gift from the support staff. Send a letter for each gift: the player sees
// only one reward in a letter.
void sendGift(ServerContext&, int64_t account, const online::RemoteRewardData&);
}  // namespace server
