#pragma once
#include "server/game/visit.h"

namespace server {
// Puts the letters that are due into the player's inbox. At a login, `away` is the time since his last save,
// in seconds.
void addDueLetters(Visit&, int64_t away = 0);
void sendInbox(Visit&);  // adds the player's letters to the answer, except those whose gift is claimed

// Sends this player a letter with gifts from the support staff.
void sendGift(ServerContext&, int64_t account, const std::vector<online::RemoteRewardData>&);
}  // namespace server
