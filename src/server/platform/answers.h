#pragma once
#include "online/platform/request.h"
#include "server/accounts.h"

namespace server {
// Thrown to refuse a request to the backend platform.
struct PlatformRefusal {
  backend::Error code;
  std::string message;
};

// A request to the backend platform. `message` contains its arguments.
struct PlatformRequest {
  ServerContext& context;
  const Json& message;

  Account account() const;  // returns the account that is logged in; throws if there is none or it is banned
  // Returns the session id that the message contains, which may be invalid; empty if there is none.
  std::string session() const;
  std::string text(std::string_view name, size_t longest = 1000) const;
  int64_t number(std::string_view name) const;
  // Returns the numbers in the list `name` of the message, but only the first 100 of them. Empty if there is
  // no such list.
  std::vector<int64_t> numbers(std::string_view name) const;
};

// ---- Requests about the state and files of an account
Json loadState(const PlatformRequest&);
Json updatePrivateState(const PlatformRequest&);
Json updatePublicState(const PlatformRequest&);
Json publicStates(const PlatformRequest&);
Json newBlobPath(const PlatformRequest&);
Json listBlobs(const PlatformRequest&);
Json deleteBlobs(const PlatformRequest&);

// ---- Requests about leaderboards
Json submitScore(const PlatformRequest&);
Json scores(const PlatformRequest&);
Json submitScoreByOldProtocol(const PlatformRequest&);
Json scoresForOldProtocol(const PlatformRequest&);

// ---- Requests about events: each hunt is an event, and has a leaderboard
Json changedEvents(const PlatformRequest&);
Json eventsWithIds(const PlatformRequest&);
Json submitEventScore(const PlatformRequest&);
Json rankedReward(const PlatformRequest&);

// ---- Requests about polls: one question for players each week
Json currentPoll(const PlatformRequest&);
Json vote(const PlatformRequest&);
Json pollResults(const PlatformRequest&);
Json voteOfUser(const PlatformRequest&);
}  // namespace server
