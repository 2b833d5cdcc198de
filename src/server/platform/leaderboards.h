#pragma once
#include "server/platform/answers.h"

namespace server {
// Each account stands there once, with the best it ever had.
struct Ranked {
  int64_t account = 0, score = 0, rank = 0;
  std::string alias, metadata;
};
std::optional<Ranked> rankedOn(World&, const std::string& leaderboard, int64_t account);
// Gives what clients read of a submission.
Json submit(const Ask&, const std::string& leaderboard, const Json& arguments);
std::string boardOfEvent(int64_t id);
}  // namespace server
