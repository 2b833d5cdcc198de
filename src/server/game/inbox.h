#pragma once
#include "server/game/visit.h"

namespace server {
// Puts due letters into the player's inbox. `secondsAway`: time since his last save, at a login.
void addDueLetters(Visit&, int64_t secondsAway = 0);
// Adds the player's letters and bought offers to the answer.
void sendInbox(Visit&);

// Sends the player a letter with a gift from the support staff.
void sendGift(ServerContext&, int64_t account, const online::RemoteRewardData&);
}  // namespace server
