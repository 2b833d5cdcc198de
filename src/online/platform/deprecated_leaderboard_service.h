#pragma once
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// The server's answer to a new score, also to one in a limited-time event.
struct LeaderboardSubmitResult {
  struct Submission {
    FreeText Name;
    bool IsHighScore = false;
    int64_t Rank = 0, HighestScore = 0;
    std::optional<int> Partition;
    FIELDS(Name, IsHighScore, Rank, HighestScore, Partition)
  };
  std::vector<Submission> Submissions;
  RequestStatus Error;
  FIELDS(Submissions, Error)
};
// Parses the answer to a new score. If an entry is invalid, sets `Error` and returns only the entries before
// it.
LeaderboardSubmitResult readSubmissions(const Answer&);

struct LeaderboardScore {
  int64_t UserID = 0, Score = 0, Rank = 0;
  FreeText Alias, PublicUserState;
  std::optional<int> Partition;
  FreeText ScoreMetaData;
  FIELDS(UserID, Score, Rank, Alias, PublicUserState, Partition, ScoreMetaData)
};
struct LeaderboardReadResult {
  std::vector<LeaderboardScore> Scores;
  RequestStatus Error;
  // When the scores are reset, in seconds since 1970. The largest number stands for an unknown time.
  double ResetTime = std::numeric_limits<double>::max();
  int64_t ResetSeconds = 0;  // seconds until then
  std::optional<int> NumPartitions;
  bool IsExpired = false;
  std::optional<int> UserPartition;
  FIELDS(Scores, Error, ResetTime, ResetSeconds, NumPartitions, IsExpired, UserPartition)
};

namespace Deprecated::V1 {
// The older protocol for leaderboards, without those of events. Nothing in the game uses this class yet.
class LeaderboardService {
 public:
  ENUM_MEMBER(ScoreRequestType, All, UserAndFriends, TopScores)

  explicit LeaderboardService(TrivaneManager& manager) : m_manager(manager) {}

  // These operations fail at once if nobody is logged in.
  online::AsyncOperation<LeaderboardSubmitResult> PostScore(int64_t score, const std::string& leaderboardName,
                                                            const std::string& scoreMetaData = {});
  online::AsyncOperation<LeaderboardReadResult> RequestLeaderboard(
      ScoreRequestType, const std::string& leaderboardName, int maxResults, bool withPublicUserState = false,
      bool withScoreMetadata = false, bool forceRetrieveUserPartition = false);
  online::AsyncOperation<LeaderboardReadResult> RequestLeaderboardRanks(
      const std::vector<int>& ranksToRequest, const std::string& leaderboardName,
      bool withPublicUserState = false, bool withScoreMetaData = false);

 private:
  online::AsyncOperation<LeaderboardReadResult> read(Json leaderboard);

  TrivaneManager& m_manager;
};
}  // namespace Deprecated::V1
}  // namespace backend
