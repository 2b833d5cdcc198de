#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// A row of a leaderboard.
struct LeaderboardScore {
  int64_t UserID = 0, Score = 0;
  FreeText Alias;
  std::optional<int64_t> Rank;
  std::optional<int> Partition, SubPartition;
  FreeText PublicUserState, ScoreMetadata;  // only where they were asked for
  FIELDS(UserID, Score, Rank, Alias, PublicUserState, Partition, SubPartition, ScoreMetadata)
};

// What became of a score: where the player stands now, with the best he ever had.
struct LeaderboardSubmission {
  FreeText Name;
  bool IsHighScore = false;
  int64_t Rank = 0, HighestScore = 0;
  std::optional<int> Partition, SubPartition;
  FIELDS(Name, Rank, IsHighScore, HighestScore, Partition, SubPartition)
};
struct LeaderboardSubmitResult {
  std::vector<LeaderboardSubmission> Submissions;
  RequestStatus Error;
  FIELDS(Submissions, Error)
};
// One that makes no sense makes the whole answer bad; those before it stay.
LeaderboardSubmitResult readSubmissions(const Answer&);

struct LeaderboardReadResult {
  std::vector<LeaderboardScore> Scores;
  std::optional<double> ResetTime;  // in UTC; none if the scores stay
  std::optional<int64_t> ResetSeconds;
  std::optional<int> NumPartitions, UserPartition;
  RequestStatus Error;
  FIELDS(Scores, ResetSeconds, ResetTime, NumPartitions, UserPartition, Error)

  bool IsExpired() const { return ResetSeconds && *ResetSeconds <= 0; }
};

ENUM(ScoreRequestType, AroundMe, Leaders, TopRanks, User, UserAndFriends)

struct ScoreRequest {
  ScoreRequestType Type{};
  std::string Leaderboard;  // by its name, or
  std::optional<int> EventID = {};
  std::optional<int> RankPartition = {};
  std::vector<int> Ranks = {};  // which of them, for TopRanks in the older protocol
  bool WithPublicState = false, WithScoreMetadata = false, WithUserPartition = false;
  int Count = 50;
};

// Scores of all players, by leaderboard. Nothing is kept: each call asks anew. The older protocol knows no
// events, and the new one names no ranks.
class LeaderboardService {
 public:
  enum class Version { V1_0, V1_1 };
  explicit LeaderboardService(TrivaneManager& manager, Version version = Version::V1_1)
      : m_manager(manager), m_version(version) {}

  // These fail at once if nobody is logged in, or no leaderboard is named.
  online::AsyncOperation<LeaderboardSubmitResult> Submit(int64_t score, const std::string& leaderboard,
                                                         std::optional<int> eventId = {},
                                                         const std::string& metadata = {});
  online::AsyncOperation<LeaderboardReadResult> GetScores(const ScoreRequest&);

 private:
  bool VerifyRequest(const std::string& leaderboard, std::optional<int> eventId) const;

  TrivaneManager& m_manager;
  const Version m_version;
};
void Sort(std::vector<LeaderboardScore>&, bool highestFirst);
}  // namespace backend
