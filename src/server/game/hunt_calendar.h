#pragma once
#include "data/world/hunt_calendar.h"
#include "online/records/events.h"
#include "server/world.h"

namespace server {
// A hunt. Hunts are numbered from 1. The number is also the id of the live event.
struct Hunt {
  int id = 0;
  const data::HuntCalendarData* plan = nullptr;
  int64_t start = 0, end = 0;
};
Hunt hunt(ServerContext&, int id);
int latestHunt(ServerContext&);  // returns the number of the last hunt that has begun; 0: none yet
// Stores when the latest hunt has begun, and which row of the calendar it uses. So this hunt stays the same
// if other rows of the calendar are added, moved or removed.
void storeLatestHunt(ServerContext&);
bool isRunning(ServerContext&, const Hunt&);

online::BossHuntEventData eventDataOf(ServerContext&, const Hunt&);
online::EventRewardData rankRewards(const Hunt&);

// Returns how many bosses the player usually beats in a hunt: the most that he has beaten in any of his last
// three hunts. Hunts with fewer than 10 beaten bosses are ignored. If no hunt is left, the number is
// estimated from his rank. Once storeRivalStrength() has stored the number for this hunt, it stays the same.
int usualBossCount(ServerContext&, int64_t account, int rank, const Hunt&);
// Stores the result of usualBossCount() for this hunt. The scores of the player's made-up rivals are computed
// from it. If it were not stored, they could change during the hunt, when his rank rises.
void storeRivalStrength(ServerContext&, int64_t account, int rank, const Hunt&);

// Returns the leaderboard of a hunt, as this player sees it: the best players of this server, and rivals that
// are made up for him, so that the hunt stays exciting. If he takes part, he always has a row.
online::EventLeaderboardData leaderboard(ServerContext&, int64_t account, int rank, const Hunt&);
}  // namespace server
