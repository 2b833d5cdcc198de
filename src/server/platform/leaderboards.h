#pragma once
#include "server/platform/answers.h"

namespace server {
// A row of a leaderboard. Each account has one row, with its best score.
struct Ranked {
  int64_t account = 0, score = 0, rank = 0;
  std::string alias, metadata;
};
std::optional<Ranked> rowOnLeaderboard(ServerContext&, const std::string& leaderboard, int64_t account);
// Stores the score if it is the account's best. Returns the JSON that clients expect.
Json storeBestScore(const PlatformRequest&, const std::string& leaderboard, const Json& arguments);
std::string leaderboardNameOfEvent(int64_t id);
}  // namespace server
