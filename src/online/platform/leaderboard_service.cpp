#include "online/platform/leaderboard_service.h"

#include <algorithm>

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
  return UserScore{.UserId = *user,
                   .UserAlias = *alias,
                   .Score = *score,
                   .Rank = json.get<int64_t>("rank"),
                   .Partition = json.get<int>("partition"),
                   .SubPartition = json.get<int>("sub_partition"),
                   .PublicUserState = json.get<std::string>("public_state").value_or(""),
                   .ScoreMetadata = json.get<std::string>("score_metadata").value_or("")};
}

// Returns the result for the first leaderboard in the answer; none if there is no valid one.
std::optional<SubmissionResult> readSubmission(const Answer& answer) {
  const auto submissions = objectsIn(answer.Data, "submissions");
  if (!answer.IsSuccessful() || submissions.empty()) return {};
  const Json& json = *submissions.front();
  const auto name = json.get<std::string>("name");
  const auto isBest = json.get<bool>("highscore");
  const auto rank = json.get<int64_t>("rank"), score = json.get<int64_t>("score");
  if (!name || !isBest || !rank || !score) return {};
  return SubmissionResult{
      *name, *rank, *isBest, *score, json.get<int>("partition"), json.get<int>("sub_partition")};
}

std::optional<GetScoresResult> readScores(const Answer& answer) {
  if (!answer.IsSuccessful()) return {};
  GetScoresResult result;
  for (const Json* json : objectsIn(answer.Data, "scores")) {
    if (auto score = readScore(*json)) result.Scores.push_back(std::move(*score));
  }
  if (const Json* meta = answer.Data.find("meta")) {
    result.LeaderboardInfo = {meta->get<int64_t>("reset_seconds"),
                              readDate(meta->get<std::string>("reset_time").value_or("")),
                              meta->get<int>("num_partition")};
  }
  return result;
}
}  // namespace

bool LeaderboardService::VerifyRequest(const std::string& leaderboardName, std::optional<int> eventId) const {
  return m_manager.users.IsCurrentUserAuthenticated() && (!leaderboardName.empty() || eventId);
}

online::AsyncOperation<SubmissionResult> LeaderboardService::Submit(int64_t score,
                                                                    const std::string& leaderboardName,
                                                                    std::optional<int> eventId,
                                                                    const std::string& scoreMeta) {
  if (!VerifyRequest(leaderboardName, eventId)) return failedOperation<SubmissionResult>();
  Json json = Json::Object{{"score", score}};
  if (!leaderboardName.empty()) json["lb_name"] = leaderboardName;
  if (eventId) json["event_id"] = *eventId;
  if (!scoreMeta.empty()) json["score_metadata"] = scoreMeta;
  return sendAsUser<SubmissionResult>(m_manager, "/leaderboard/v1/score/submit", std::move(json),
                                      readSubmission);
}

online::AsyncOperation<GetScoresResult> LeaderboardService::GetScores(const ScoreRequest& asked) {
  if (!VerifyRequest(asked.LeaderboardName, asked.EventId)) return failedOperation<GetScoresResult>();
  Json json = Json::Object{{"lb_type", typeName(asked.Type)}};
  if (!asked.LeaderboardName.empty()) json["lb_name"] = asked.LeaderboardName;
  if (asked.EventId) json["event_id"] = *asked.EventId;
  if (asked.RankPartition) json["ranks_partition"] = *asked.RankPartition;
  json["with_public_user_state"] = asked.WithPublicState;
  json["score_metadata"] = asked.WithScoreMeta;
  json["force_get_partition_data"] = asked.WithUserPartition;
  json["limit_results"] = asked.NumResults;
  return sendAsUser<GetScoresResult>(m_manager, "/leaderboard/v1/score/get", std::move(json), readScores);
}

std::vector<UserScore> ScoreUtility::Sort(std::vector<UserScore> scores, bool sortByDesc) {
  std::ranges::stable_sort(
      scores, [sortByDesc](auto& a, auto& b) { return sortByDesc ? a.Score > b.Score : a.Score < b.Score; });
  return scores;
}
}  // namespace backend
