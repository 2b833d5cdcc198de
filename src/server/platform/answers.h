#pragma once
#include "online/platform/request.h"
#include "server/accounts.h"

namespace server {
// Thrown to refuse a request to the backend platform.
struct PlatformRefusal {
  backend::Error code;
  std::string message;
};

// A request to the backend platform whose signature has been checked.
struct Ask {
  World& world;
  const Json& message;

  Account account() const;      // who is logged in; throws if nobody is
  std::string session() const;  // empty: nobody is logged in
  std::string text(std::string_view name, size_t longest = 1000) const;
  int64_t number(std::string_view name) const;
  std::vector<int64_t> numbers(std::string_view name) const;  // at most 100; empty if there is no such list
};

// ---- State and files of an account
Json loadState(const Ask&);
Json updateState(const Ask&);
Json updatePublicState(const Ask&);
Json publicStates(const Ask&);
Json newBlob(const Ask&);
Json blobs(const Ask&);
Json deleteBlobs(const Ask&);

// ---- Leaderboards
Json submitScore(const Ask&);
Json scores(const Ask&);
Json submitOldScore(const Ask&);
Json oldScores(const Ask&);

// ---- Events: each hunt is one, and has a leaderboard
Json changedEvents(const Ask&);
Json events(const Ask&);
Json submitEventScore(const Ask&);
Json rankedReward(const Ask&);

// ---- Polls: one question a week
Json polls(const Ask&);
Json vote(const Ask&);
Json pollResults(const Ask&);
Json userResponse(const Ask&);
}  // namespace server
