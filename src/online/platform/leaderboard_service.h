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
  int64_t UserID = 0, Score = 0;
  FreeText Alias;
  std::optional<int64_t> Rank;
  std::optional<int> Partition, SubPartition;
  FreeText PublicUserState, ScoreMetadata;  // empty unless they were requested
  FIELDS(UserID, Score, Rank, Alias, PublicUserState, Partition, SubPartition, ScoreMetadata)
};

// The server's answer to a new score: the player's rank, and his best score.
struct SubmissionResult {
  FreeText Name;
  bool IsHighScore = false;
  int64_t Rank = 0, HighestScore = 0;
  std::optional<int> Partition, SubPartition;
  FIELDS(Name, Rank, IsHighScore, HighestScore, Partition, SubPartition)
};
struct LeaderboardSubmitResult {
  std::vector<SubmissionResult> Submissions;
  RequestStatus Error;
  FIELDS(Submissions, Error)
};
// Parses the answer to a new score. If an entry is invalid, sets `Error` and returns only the entries before
// it.
LeaderboardSubmitResult readSubmissions(const Answer&);

struct LeaderboardReadResult {
  std::vector<UserScore> Scores;
  // When the scores are reset, in seconds since 1970; none: unknown or never.
  std::optional<double> ResetTime;
  std::optional<int64_t> ResetSeconds;
  std::optional<int> NumPartitions, UserPartition;
  RequestStatus Error;
  FIELDS(Scores, ResetSeconds, ResetTime, NumPartitions, UserPartition, Error)

  bool IsExpired() const { return ResetSeconds && *ResetSeconds <= 0; }
};

ENUM(ScoreRequestType, AroundMe, Leaders, TopRanks, User, UserAndFriends)

struct ScoreRequest {
  ScoreRequestType Type{};
  // Name of the leaderboard. Can be empty if EventID is set, except in protocol V1_0.
  std::string Leaderboard;
  std::optional<int> EventID = {};
  std::optional<int> RankPartition = {};
  // The ranks to read if `Type` is TopRanks. Only protocol V1_0 sends them.
  std::vector<int> Ranks = {};
  bool WithPublicState = false, WithScoreMetadata = false, WithUserPartition = false;
  int Count = 50;
};

// Sends scores to leaderboards, and gets the scores there. Nothing in the game uses this class yet.
class LeaderboardService {
 public:
  // The older protocol, V1_0, has no leaderboards for limited-time events.
  enum class Version { V1_0, V1_1 };
  explicit LeaderboardService(TrivaneManager& manager, Version version = Version::V1_1)
      : m_manager(manager), m_version(version) {}

  // Sends a score to a leaderboard or an event. Fails at once if neither is named, or if nobody is logged in.
  online::AsyncOperation<LeaderboardSubmitResult> Submit(int64_t score, const std::string& leaderboard,
                                                         std::optional<int> eventId = {},
                                                         const std::string& metadata = {});
  online::AsyncOperation<LeaderboardReadResult> GetScores(const ScoreRequest&);

 private:
  // Whether the player is logged in, and a leaderboard or an event is named.
  bool VerifyRequest(const std::string& leaderboard, std::optional<int> eventId) const;

  TrivaneManager& m_manager;
  const Version m_version;
};
namespace ScoreUtility {
void Sort(std::vector<UserScore>&, bool highestFirst);
}  // namespace ScoreUtility
}  // namespace backend
