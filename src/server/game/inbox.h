#pragma once
#include "server/game/visit.h"

namespace server {
// Puts the letters that are due into the player's post; `away` is how long he was, in seconds, if he logs in.
void addDueLetters(Visit&, int64_t away = 0);
void sendInbox(Visit&);  // all that he has not emptied

// A letter for this player alone, from somebody who helps him.
void sendGift(World&, int64_t account, const std::vector<online::RemoteRewardData>&);
}  // namespace server
