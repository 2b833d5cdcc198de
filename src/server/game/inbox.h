#pragma once
#include "server/game/visit.h"

namespace server {
// Puts all due letters into the player's inbox. `secondsSinceLastSave` is needed for letters that come only
// when he returns after some days.
void addDueLetters(Visit&, int64_t secondsSinceLastSave = 0);
// Adds to the answer the player's letters that are still valid, and the offers that he has bought.
void sendInbox(Visit&);

// ---- Letters from the support staff
// Sends the player one gift in a letter. A letter cannot show several gifts.
void sendGift(ServerContext&, int64_t account, const online::RemoteRewardData&);
std::string supportLetterId(int64_t number);
// Stores a letter with a number that no other letter of the support staff has. Does nothing if the database
// has this letter already.
void storeSupportLetter(ServerContext&, int64_t account, int64_t number,
                        const std::vector<online::RemoteRewardData>&);
}  // namespace server
