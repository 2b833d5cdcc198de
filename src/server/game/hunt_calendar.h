#pragma once
#include "data/world/hunt_calendar.h"
#include "online/records/events.h"
#include "server/world.h"

namespace server {
// A hunt. Hunts are numbered from 1, and requests name them by this number.
struct Hunt {
  int id = 0;
  const data::HuntCalendarData* plan = nullptr;
  int64_t start = 0, end = 0;
};
Hunt hunt(ServerContext&, int id);
int latestHunt(ServerContext&);  // returns the number of the last hunt that has begun; 0: none yet
// Stores the latest hunt's start and the id of its calendar row. Changes of other rows then cannot move or
// replace this hunt.
void storeLatestHunt(ServerContext&);
bool isRunning(ServerContext&, const Hunt&);

online::BossHuntEventData eventDataOf(ServerContext&, const Hunt&);
online::EventRewardData rewardsByRank(const Hunt&);

// Returns how many bosses the player is expected to beat in this hunt: his best result in recent hunts, or an
// estimate.
int expectedFinalScore(ServerContext&, int64_t account, int playerRank, const Hunt&);
// Stores expectedFinalScore() for this hunt, so that made-up rivals keep their scores if the player's rank
// rises.
void storeRivalStrength(ServerContext&, int64_t account, int playerRank, const Hunt&);

// Returns a hunt's leaderboard, with the best players, made-up rivals and, if he takes part, the player
// himself. `playerRank`: his rank in the game, not in the hunt.
online::EventLeaderboardData leaderboard(ServerContext&, int64_t account, int playerRank, const Hunt&);
}  // namespace server
