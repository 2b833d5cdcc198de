#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// A player's entry in a leaderboard.
struct UserScore {
  int64_t UserId = 0;
  FreeText UserAlias;
  int64_t Score = 0;
  std::optional<int64_t> Rank;
  std::optional<int> Partition, SubPartition;
  FreeText PublicUserState, ScoreMetadata;  // empty unless they were requested
  FIELDS(UserId, UserAlias, Score, Rank, Partition, SubPartition, PublicUserState, ScoreMetadata)
};

// The server's answer to a new score: the player's rank, and his best score.
struct SubmissionResult {
  FreeText LeaderboardName;
  int64_t Rank = 0;
  bool IsHighScore = false;
  int64_t Score = 0;
  std::optional<int> Partition, SubPartition;
  FIELDS(LeaderboardName, Rank, IsHighScore, Score, Partition, SubPartition)
};

struct LeaderboardInfo {
  std::optional<int64_t> ResetSeconds;  // seconds until the scores are reset
  std::optional<double> ResetUtcTime;   // when the scores are reset, in seconds since 1970
  std::optional<int> NumPartition;
  FIELDS(ResetSeconds, ResetUtcTime, NumPartition)
};
struct GetScoresResult {
  std::vector<UserScore> Scores;
  backend::LeaderboardInfo LeaderboardInfo;
  FIELDS(Scores, LeaderboardInfo)
};

ENUM(ScoreRequestType, AroundMe, Leaders, TopRanks, User, UserAndFriend)

struct ScoreRequest {
  ScoreRequestType Type{};
  std::string LeaderboardName;  // can be empty if EventId is set
  std::optional<int> EventId = {};
  std::optional<int> RankPartition = {};
  bool WithPublicState = false, WithScoreMeta = false, WithUserPartition = false;
  int NumResults = 50;
};

// Sends scores to leaderboards, and gets the scores there. Nothing in the game uses this class yet.
class LeaderboardService {
 public:
  explicit LeaderboardService(TrivaneManager& manager) : m_manager(manager) {}

  // Sends a score to a leaderboard or an event. Fails at once if neither is named, or if nobody is logged in.
  online::AsyncOperation<SubmissionResult> Submit(int64_t score, const std::string& leaderboardName,
                                                  std::optional<int> eventId = {},
                                                  const std::string& scoreMeta = {});
  online::AsyncOperation<GetScoresResult> GetScores(const ScoreRequest&);

 private:
  // Whether the player is logged in, and a leaderboard or an event is named.
  bool VerifyRequest(const std::string& leaderboardName, std::optional<int> eventId) const;

  TrivaneManager& m_manager;
};
namespace ScoreUtility {
std::vector<UserScore> Sort(std::vector<UserScore> scores, bool sortByDesc);
}  // namespace ScoreUtility
}  // namespace backend
