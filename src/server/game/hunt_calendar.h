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
// Stores the latest hunt's time and calendar row, so that changes of the calendar do not alter this hunt.
void storeLatestHunt(ServerContext&);
bool isRunning(ServerContext&, const Hunt&);

online::BossHuntEventData eventDataOf(ServerContext&, const Hunt&);
online::EventRewardData rankRewards(const Hunt&);

// Returns the player's best result, in bosses, of his last three hunts, or an estimate if he is new to hunts.
// Hunts with fewer than 10 bosses do not count. Once storeRivalStrength() has stored the number for this
// hunt, returns the stored one.
int usualBossCount(ServerContext&, int64_t account, int rank, const Hunt&);
// Stores usualBossCount() for this hunt, so that made-up rivals keep their scores if the player's rank rises.
void storeRivalStrength(ServerContext&, int64_t account, int rank, const Hunt&);

// Returns a hunt's leaderboard: this server's best players, and made-up rivals that keep the hunt exciting.
online::EventLeaderboardData leaderboard(ServerContext&, int64_t account, int rank, const Hunt&);
}  // namespace server
