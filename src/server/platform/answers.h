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
struct PlatformRequest {
  ServerContext& context;
  const Json& message;

  Account account() const;      // who is logged in; throws if nobody is
  std::string session() const;  // empty: nobody is logged in
  std::string text(std::string_view name, size_t longest = 1000) const;
  int64_t number(std::string_view name) const;
  std::vector<int64_t> numbers(std::string_view name) const;  // at most 100; empty if there is no such list
};

// ---- State and files of an account
Json loadState(const PlatformRequest&);
Json updateState(const PlatformRequest&);
Json updatePublicState(const PlatformRequest&);
Json publicStates(const PlatformRequest&);
Json newBlob(const PlatformRequest&);
Json blobs(const PlatformRequest&);
Json deleteBlobs(const PlatformRequest&);

// ---- Leaderboards
Json submitScore(const PlatformRequest&);
Json scores(const PlatformRequest&);
Json submitOldScore(const PlatformRequest&);
Json oldScores(const PlatformRequest&);

// ---- Events: each hunt is one, and has a leaderboard
Json changedEvents(const PlatformRequest&);
Json events(const PlatformRequest&);
Json submitEventScore(const PlatformRequest&);
Json rankedReward(const PlatformRequest&);

// ---- Polls: one question a week
Json polls(const PlatformRequest&);
Json vote(const PlatformRequest&);
Json pollResults(const PlatformRequest&);
Json userResponse(const PlatformRequest&);
}  // namespace server
