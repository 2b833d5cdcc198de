#include "online/platform/leaderboard_service.h"

#include "engine/formats/dates.h"
#include "online/platform/ask.h"

namespace backend {
namespace {
std::string_view typeName(ScoreRequestType type) {
  constexpr std::string_view names[] = {"all", "all_top", "ranks", "user", "user_and_friends"};
  return names[static_cast<size_t>(type)];
}

std::optional<UserScore> readScore(const Json& json) {
  const auto user = json.get<int64_t>("user_id"), score = json.get<int64_t>("score");
  const auto alias = json.get<std::string>("alias");
  if (!user || !score || !alias) return {};
  return UserScore{.UserID = *user,
                   .Score = *score,
                   .Alias = *alias,
                   .Rank = json.get<int64_t>("rank"),
                   .Partition = json.get<int>("partition"),
                   .SubPartition = json.get<int>("sub_partition"),
                   .PublicUserState = json.get<std::string>("public_state").value_or(""),
                   .ScoreMetadata = json.get<std::string>("score_metadata").value_or("")};
}

std::optional<SubmissionResult> readSubmission(const Json& json) {
  const auto name = json.get<std::string>("name");
  const auto isBest = json.get<bool>("highscore");
  const auto rank = json.get<int64_t>("rank"), score = json.get<int64_t>("score");
  if (!name || !isBest || !rank || !score) return {};
  return SubmissionResult{
      *name, *isBest, *rank, *score, json.get<int>("partition"), json.get<int>("sub_partition")};
}

// Returns the valid scores in an answer. In protocol V1_0, each score needs a rank.
LeaderboardReadResult readScores(const Answer& answer, bool isProtocolV1) {
  LeaderboardReadResult result{.Error = answer.Status};
  if (!answer.IsSuccessful()) return result;
  for (const Json* json : objectsIn(answer.Data, isProtocolV1 ? "leaderboard" : "scores")) {
    if (auto score = readScore(*json); score && (score->Rank || !isProtocolV1))
      result.Scores.push_back(std::move(*score));
  }
  result.UserPartition = answer.Data.get<int>("user_partition");
  const Json* meta = answer.Data.find("meta");
  if (!meta) return result;
  result.NumPartitions = meta->get<int>("num_partition");
  const auto seconds = meta->get<double>("reset_seconds");
  result.ResetTime = readDate(meta->get<std::string>("reset_time").value_or(""));
  if (seconds) result.ResetSeconds = static_cast<int64_t>(*seconds);
  if (isProtocolV1 && !(result.ResetTime && seconds)) {
    result.ResetTime = {};
    result.ResetSeconds = {};
  }
  return result;
}

Json oldScoreArguments(const ScoreRequest& asked) {
  Json board = Json::Object{{"name", asked.Leaderboard}, {"type", typeName(asked.Type)}};
  if (asked.Type != ScoreRequestType::TopRanks) board["max_results"] = asked.Count;
  board["with_states"] = asked.WithPublicState;
  if (asked.Type != ScoreRequestType::TopRanks) board["force_get_partition"] = asked.WithUserPartition;
  board["score_metadata"] = asked.WithScoreMetadata;
  if (asked.Type == ScoreRequestType::TopRanks)
    board["ranks"] = Json::List(asked.Ranks.begin(), asked.Ranks.end());
  return Json::Object{{"leaderboards", board}};
}

Json scoreArguments(const ScoreRequest& asked) {
  Json json = Json::Object{{"lb_type", typeName(asked.Type)}};
  if (!asked.Leaderboard.empty()) json["lb_name"] = asked.Leaderboard;
  if (asked.EventID) json["event_id"] = *asked.EventID;
  if (asked.RankPartition) json["ranks_partition"] = *asked.RankPartition;
  json["with_public_user_state"] = asked.WithPublicState;
  json["score_metadata"] = asked.WithScoreMetadata;
  json["force_get_partition_data"] = asked.WithUserPartition;
  json["limit_results"] = asked.Count;
  return json;
}
}  // namespace

LeaderboardSubmitResult readSubmissions(const Answer& answer) {
  LeaderboardSubmitResult result{.Submissions = {}, .Error = answer.Status};
  if (!answer.IsSuccessful()) return result;
  const RequestStatus bad{Error::Unknown, "Bad Data on Leaderboard Response!", answer.Status.HttpStatusCode};
  const auto list = answer.Data.get<Json::List>("submissions");
  if (!list) result.Error = bad;
  for (const Json& json : list.value_or(Json::List())) {
    auto submission = readSubmission(json);
    if (!submission) {
      result.Error = bad;
      break;
    }
    result.Submissions.push_back(std::move(*submission));
  }
  return result;
}

bool LeaderboardService::VerifyRequest(const std::string& leaderboard, std::optional<int> eventId) const {
  return m_manager.users.IsCurrentUserAuthenticated() && (!leaderboard.empty() || eventId);
}

online::AsyncOperation<LeaderboardSubmitResult> LeaderboardService::Submit(int64_t score,
                                                                           const std::string& leaderboard,
                                                                           std::optional<int> eventId,
                                                                           const std::string& metadata) {
  const bool isOld = m_version == Version::V1_0;
  if (!VerifyRequest(leaderboard, isOld ? std::nullopt : eventId))
    return failedOperation<LeaderboardSubmitResult>();
  Json json = Json::Object();
  if (isOld) json["name"] = leaderboard;
  json["score"] = score;
  if (!isOld && !leaderboard.empty()) json["lb_name"] = leaderboard;
  if (!isOld && eventId) json["event_id"] = *eventId;
  if (!metadata.empty()) json["score_metadata"] = metadata;
  if (isOld) json = Json::Object{{"leaderboards", json}};
  return sendAsUser<LeaderboardSubmitResult>(m_manager,
                                             isOld ? "/leaderboards/post" : "/leaderboard/v1/score/submit",
                                             std::move(json), readSubmissions);
}

online::AsyncOperation<LeaderboardReadResult> LeaderboardService::GetScores(const ScoreRequest& asked) {
  const bool isOld = m_version == Version::V1_0;
  if (!VerifyRequest(asked.Leaderboard, isOld ? std::nullopt : asked.EventID))
    return failedOperation<LeaderboardReadResult>();
  return sendAsUser<LeaderboardReadResult>(
      m_manager, isOld ? "/leaderboards/get" : "/leaderboard/v1/score/get",
      isOld ? oldScoreArguments(asked) : scoreArguments(asked),
      [isOld](const Answer& answer) { return readScores(answer, isOld); });
}

void ScoreUtility::Sort(std::vector<UserScore>& scores, bool highestFirst) {
  std::ranges::stable_sort(scores, [highestFirst](auto& a, auto& b) {
    return highestFirst ? a.Score > b.Score : a.Score < b.Score;
  });
}
}  // namespace backend
