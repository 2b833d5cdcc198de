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
// Stores the latest hunt with its row of the calendar. So its guest, city and prizes stay the same if the
// calendar is changed. The next hunt follows from that row.
void storeLatestHunt(ServerContext&);
bool isRunning(ServerContext&, const Hunt&);

online::BossHuntEventData eventDataOf(ServerContext&, const Hunt&);
online::EventRewardData rankRewards(const Hunt&);

// Returns how many bosses the player usually beats in a hunt: his best score in the last three earlier hunts
// in which he has beaten at least 10. If there are none, it is estimated from his rank. Once
// storeRivalStrength() has stored the number for this hunt, it stays the same.
int usualBossCount(ServerContext&, int64_t account, int rank, const Hunt&);
// Stores the result of usualBossCount() for this hunt. The player's made-up rivals then stay equally strong
// until the hunt ends.
void storeRivalStrength(ServerContext&, int64_t account, int rank, const Hunt&);

// Returns the leaderboard of a hunt, as this player sees it: the best players of this server, and rivals that
// are made up for him, so that the hunt stays exciting. If he takes part, he always has a row.
online::EventLeaderboardData leaderboard(ServerContext&, int64_t account, int rank, const Hunt&);
}  // namespace server
