#pragma once
#include <functional>

#include "online/records/notes.h"
#include "server/game/visit.h"

namespace server {
// Each player has a profile for the story and one for each hunt. These have progress, coins, energy and
// prestige buffs of their own, and share everything else.
online::RemoteMonster newMonster(std::string_view id);                     // as it comes out of its egg
online::RemotePlayerData readProfile(World&, int64_t account, int event);  // without the unclaimed rewards
void writeProfile(World&, int64_t account, int event, const online::RemotePlayerData&);

// Whoever played before comes back with an older one, and must know that.
void renewProfileVersion(online::RemotePlayerData&);
using online::setProfileVersion;
int districtOf(const online::RemotePlayerData&);  // where the player is, from 0

// What is the story's wherever the player is: its coins, energy and counts. Once this returns, the change is
// kept with the visit.
void changeStory(Visit&, const std::function<void(online::RemotePlayerData&)>& change);

// A count that may come from anywhere: it stays between 0 and the largest number.
void change(int& count, int64_t by);

int playedEvent(World&, int64_t account);  // 0: the story
void play(World&, int64_t account, int event);

// Back to the first district, without what a run gains.
void resetProgress(online::RemotePlayerData&);
}  // namespace server
