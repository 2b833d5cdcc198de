#include "online/platform/deprecated_leaderboard_service.h"

#include "engine/formats/dates.h"
#include "online/platform/ask.h"

namespace backend {
namespace {
// Returns a number of a partition, which has 16 bits in this protocol.
std::optional<int> partitionIn(const Json& json, std::string_view name) {
  const auto number = json.get<int64_t>(name);
  return number ? std::optional<int>(static_cast<int16_t>(*number)) : std::nullopt;
}

std::optional<LeaderboardSubmitResult::Submission> submissionIn(const Json& json) {
  const auto name = json.get<std::string>("name");
  const auto isBest = json.get<bool>("highscore");
  const auto rank = json.get<int64_t>("rank"), score = json.get<int64_t>("score");
  if (!name || !isBest || !rank || !score) return {};
  return LeaderboardSubmitResult::Submission{*name, *isBest, *rank, *score, partitionIn(json, "partition")};
}

std::optional<LeaderboardScore> rankedScoreIn(const Json& json) {
  const auto user = json.get<int64_t>("user_id"), score = json.get<int64_t>("score"),
             rank = json.get<int64_t>("rank");
  const auto alias = json.get<std::string>("alias");
  if (!user || !score || !alias || !rank) return {};
  return LeaderboardScore{.UserID = *user,
                          .Score = *score,
                          .Rank = *rank,
                          .Alias = *alias,
                          .PublicUserState = json.get<std::string>("public_state").value_or(""),
                          .Partition = partitionIn(json, "partition"),
                          .ScoreMetaData = json.get<std::string>("score_metadata").value_or("")};
}

LeaderboardReadResult readLeaderboard(const Answer& answer) {
  LeaderboardReadResult result{.Scores = {}, .Error = answer.Status};
  if (!answer.IsSuccessful()) return result;
  for (const Json* json : objectsIn(answer.Data, "leaderboard")) {
    if (auto score = rankedScoreIn(*json)) result.Scores.push_back(std::move(*score));
  }
  result.UserPartition = partitionIn(answer.Data, "user_partition");
  const Json* meta = answer.Data.find("meta");
  if (!meta) return result;
  result.NumPartitions = partitionIn(*meta, "num_partition");
  const auto time = readDate(meta->get<std::string>("reset_time").value_or(""));
  const auto seconds = meta->get<double>("reset_seconds");
  if (time && seconds) {
    result.ResetTime = *time;
    result.ResetSeconds = static_cast<int64_t>(*seconds);
    result.IsExpired = result.ResetSeconds <= 0;
  }
  return result;
}
}  // namespace

LeaderboardSubmitResult readSubmissions(const Answer& answer) {
  LeaderboardSubmitResult result{.Submissions = {}, .Error = answer.Status};
  if (!answer.IsSuccessful()) return result;
  const RequestStatus bad{Error::Unknown, "Bad Data on Leaderboard Response!", answer.Status.HttpStatusCode};
  const auto list = answer.Data.get<Json::List>("submissions");
  if (!list) result.Error = bad;
  for (const Json& json : list.value_or(Json::List())) {
    auto submission = submissionIn(json);
    if (!submission) {
      result.Error = bad;
      break;
    }
    result.Submissions.push_back(std::move(*submission));
  }
  return result;
}

namespace Deprecated::V1 {
online::AsyncOperation<LeaderboardSubmitResult> LeaderboardService::PostScore(
    int64_t score, const std::string& leaderboardName, const std::string& scoreMetaData) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<LeaderboardSubmitResult>();
  Json leaderboard = Json::Object{{"name", leaderboardName}, {"score", score}};
  if (!scoreMetaData.empty()) leaderboard["score_metadata"] = scoreMetaData;
  return sendAsUser<LeaderboardSubmitResult>(m_manager, "/leaderboards/post",
                                             Json::Object{{"leaderboards", leaderboard}}, readSubmissions);
}

online::AsyncOperation<LeaderboardReadResult> LeaderboardService::read(Json leaderboard) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<LeaderboardReadResult>();
  return sendAsUser<LeaderboardReadResult>(m_manager, "/leaderboards/get",
                                           Json::Object{{"leaderboards", std::move(leaderboard)}},
                                           readLeaderboard);
}

online::AsyncOperation<LeaderboardReadResult> LeaderboardService::RequestLeaderboard(
    ScoreRequestType type, const std::string& leaderboardName, int maxResults, bool withPublicUserState,
    bool withScoreMetadata, bool forceRetrieveUserPartition) {
  constexpr std::string_view names[] = {"all", "user_and_friends", "all_top"};
  return read(Json::Object{{"name", leaderboardName},
                           {"type", names[static_cast<size_t>(type)]},
                           {"max_results", maxResults},
                           {"with_states", withPublicUserState},
                           {"force_get_partition", forceRetrieveUserPartition},
                           {"score_metadata", withScoreMetadata}});
}

online::AsyncOperation<LeaderboardReadResult> LeaderboardService::RequestLeaderboardRanks(
    const std::vector<int>& ranksToRequest, const std::string& leaderboardName, bool withPublicUserState,
    bool withScoreMetaData) {
  return read(Json::Object{{"name", leaderboardName},
                           {"type", "ranks"},
                           {"with_states", withPublicUserState},
                           {"score_metadata", withScoreMetaData},
                           {"ranks", Json::List(ranksToRequest.begin(), ranksToRequest.end())}});
}
}  // namespace Deprecated::V1
}  // namespace backend
