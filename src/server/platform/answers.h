#pragma once
#include "online/platform/request.h"
#include "server/accounts.h"

namespace server {
// What a request to the platform is refused with.
struct PlatformRefusal {
  backend::Error code;
  std::string message;
};

// A request whose signature is right.
struct Ask {
  World& world;
  const Json& message;

  Account account() const;      // who is logged in
  std::string session() const;  // empty for nobody
  std::string text(std::string_view name, size_t longest = 1000) const;
  int64_t number(std::string_view name) const;
  std::vector<int64_t> numbers(std::string_view name) const;  // at most a hundred; none without such a list
};

// ---- what apps keep for an account, and what everybody may read of it
Json loadState(const Ask&);
Json updateState(const Ask&);
Json updatePublicState(const Ask&);
Json publicStates(const Ask&);
Json newBlob(const Ask&);
Json blobs(const Ask&);
Json deleteBlobs(const Ask&);

// ---- the best of all players
Json submitScore(const Ask&);
Json scores(const Ask&);
Json submitOldScore(const Ask&);
Json oldScores(const Ask&);

// ---- hunts are announced as events, each with a leaderboard
Json changedEvents(const Ask&);
Json events(const Ask&);
Json submitEventScore(const Ask&);
Json rankedReward(const Ask&);

// ---- a question a week
Json polls(const Ask&);
Json vote(const Ask&);
Json pollResults(const Ask&);
Json userResponse(const Ask&);
}  // namespace server
