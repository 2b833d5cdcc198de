#pragma once
#include "server/game/visit.h"

namespace server {
// Puts due letters into the player's inbox. `secondsAway`: time since his last save, at a login.
void addDueLetters(Visit&, int64_t secondsAway = 0);
// Adds to the answer the player's letters that are still valid, and the offers that he has bought.
void sendInbox(Visit&);

// Sends the player a letter with one gift from the support staff: a letter cannot show several.
void sendGift(ServerContext&, int64_t account, const online::RemoteRewardData&);
}  // namespace server
