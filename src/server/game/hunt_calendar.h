#pragma once
#include "data/world/hunt_calendar.h"
#include "online/records/events.h"
#include "server/world.h"

namespace server {
// Hunts have numbers from 1 on, which are also the events' ids.
struct Hunt {
  int id = 0;
  const data::HuntCalendarData* plan = nullptr;
  int64_t start = 0, end = 0;
};
Hunt hunt(World&, int id);
int latestHunt(World&);  // that has begun; 0 before the first
// From now on it keeps its guest, city and prizes, whatever rows the calendar is given, and the next one is
// that of the row behind it.
void rememberHunt(World&);
bool runs(World&, const Hunt&);

online::BossHuntEventData describe(World&, const Hunt&);
online::EventRewardData rankRewards(const Hunt&);

// How many bosses the player can beat: the best of his last three hunts, without those that he hardly
// played. Who has none yet is judged by his rank.
int usualBosses(World&, int64_t account, int rank, const Hunt&);
// From now on his rivals in this hunt are as strong as that makes them.
void settleRivals(World&, int64_t account, int rank, const Hunt&);

// The best: who plays on this server, and rivals who are made for this player, so that the hunt stays
// exciting. He himself always has a row.
online::EventLeaderboardData leaderboard(World&, int64_t account, int rank, const Hunt&);
}  // namespace server
