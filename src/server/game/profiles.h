#pragma once
#include <functional>

#include "online/records/notes.h"
#include "server/game/visit.h"

namespace server {
// Returns a monster at level 1, with the first step of evolution.
online::RemoteMonster newMonster(std::string_view id);
// Returns the player's profile in this hunt, or in the story if `huntOrZero` is 0, without unclaimed rewards.
online::RemotePlayerData readProfile(ServerContext&, int64_t account, int huntOrZero);
void writeProfile(ServerContext&, int64_t account, int huntOrZero, const online::RemotePlayerData&);

// Gives the profile a new version. So another device of the player sees that its own copy is older.
void renewProfileVersion(online::RemotePlayerData&);
using online::setLastChangeId;
int districtOf(const online::RemotePlayerData&);  // returns the index of the player's district, from 0

// Changes the story's profile, even if the player is in a hunt.
void changeStoryProfile(Visit&, const std::function<void(online::RemotePlayerData&)>& change);

// The result stays between 0 and the largest int, whatever numbers a client sends.
void addToCount(int& count, int64_t amount);

// Returns the number of the hunt that the player is in; 0: none.
int currentHunt(ServerContext&, int64_t account);
void switchToHuntOrStory(ServerContext&, int64_t account, int huntOrZero);

// Resets the district, coins, energy, squad perks, squad stats and the statistics since the last prestige.
void resetProgressAndCoins(online::RemotePlayerData&);
}  // namespace server
