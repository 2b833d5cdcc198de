#pragma once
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
bool runs(World&, const Hunt&);

online::BossHuntEventData describe(World&, const Hunt&);
online::EventRewardData rankRewards(const Hunt&);

// The best, whoever they are: who plays on this server, and rivals who keep a hunt exciting.
online::EventLeaderboardData leaderboard(World&, const Hunt&);
}  // namespace server
