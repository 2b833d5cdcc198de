#pragma once
#include <functional>

#include "online/records/notes.h"
#include "server/game/visit.h"

namespace server {
online::RemoteMonster newMonster(std::string_view id);  // at level 1, with the first step of evolution
// Each player has a profile for the story, and one for each hunt. A hunt's profile has its own progress,
// coins, energy and boosts. Everything else is the same as in the story's.
online::RemotePlayerData readProfile(ServerContext&, int64_t account,
                                     int event);  // without the unclaimed rewards
void writeProfile(ServerContext&, int64_t account, int event, const online::RemotePlayerData&);

// Gives the profile a new name. So a game that played before sees that its own profile is older.
void renewProfileVersion(online::RemotePlayerData&);
using online::setProfileVersion;
int districtOf(const online::RemotePlayerData&);  // index of the player's district, from 0

// Changes the story's profile, also while the player is in a hunt. This is for coins, energy and counts,
// which the hunt's profile has on its own. The change is stored with the rest of the request.
void changeStory(Visit&, const std::function<void(online::RemotePlayerData&)>& change);

// Adds `by` to a count. The numbers may come from anywhere, so the result is kept between 0 and the largest
// int.
void change(int& count, int64_t by);

int playedEvent(ServerContext&, int64_t account);  // the hunt that is played; 0: the story
void setPlayedEvent(ServerContext&, int64_t account, int event);

// Sets the profile back to the first district, without coins, energy, perks and squad stats.
void resetProgress(online::RemotePlayerData&);
}  // namespace server
