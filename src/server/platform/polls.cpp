#include "engine/formats/dates.h"
#include "server/platform/answers.h"

namespace server {
using backend::Error;

namespace {
constexpr int64_t pollTime = 7 * 24 * 60 * 60;

// Returns the poll of week `number`, counted from 1970; null if there is none yet.
const data::OnlineConfig::PollData* pollOf(ServerContext& context, int64_t number) {
  const auto& polls = context.config.m_polls;
  const bool hasBegun = number >= 1 && number <= context.now() / pollTime;
  return polls.empty() || !hasBegun ? nullptr : &polls[size_t(number) % polls.size()];
}

Json questionOf(const data::OnlineConfig::PollData& poll) {
  Json responses = Json::List();
  for (const auto& response : poll.m_responses) responses.add(std::string_view(response));
  return Json::Object{
      {"language", "en"}, {"name", std::string_view(poll.m_question)}, {"responses", responses}};
}

// Returns how often each response was chosen: by all players, or by one if `account` is not 0.
Json votesByResponse(const PlatformRequest& ask, int64_t event, int64_t account = 0) {
  const auto* poll = pollOf(ask.context, event);
  if (!poll) throw PlatformRefusal{Error::EventNotFound, "there is no poll " + std::to_string(event)};
  Json question = questionOf(*poll);
  for (size_t i = 0; i < poll->m_responses.size(); ++i) {
    const std::string counted = "SELECT COUNT(*) FROM votes WHERE event = ? AND response = ?";
    question["results"].add(account
                                ? ask.context.database.number(counted + " AND account = ?", event, i, account)
                                : ask.context.database.number(counted, event, i));
  }
  return Json::Object{{"results", Json::List{question}}};
}
}  // namespace

Json currentPoll(const PlatformRequest& ask) {
  const int64_t number = ask.context.now() / pollTime;
  const auto* poll = pollOf(ask.context, number);
  if (!poll) return Json::Object{{"polls", Json::List()}};
  const auto date = [](int64_t time) {
    return formatDate(TimeUtil::ToDateTime(double(time)), "yyyy-MM-dd HH:mm:ss");
  };
  const Json event = Json::Object{{"id", number},
                                  {"name", std::string_view(poll->m_question)},
                                  {"start_time", date(number * pollTime)},
                                  {"end_time", date((number + 1) * pollTime)},
                                  {"data", ""},
                                  {"meta", ""}};
  const Json asked = Json::Object{{"id", number},
                                  {"name", std::string_view(poll->m_question)},
                                  {"data", Json::List{questionOf(*poll)}},
                                  {"completion_date", nullptr}};
  return Json::Object{{"polls", Json::List{Json::Object{{"event", event}, {"poll", asked}}}}};
}

// Stores the player's vote, and returns the results so far. He may vote again: the new vote replaces the old
// one.
Json vote(const PlatformRequest& ask) {
  const Account account = ask.account();
  const int64_t event = ask.number("event_id");
  const auto* poll = pollOf(ask.context, event);
  if (!poll || event != ask.context.now() / pollTime)
    throw PlatformRefusal{Error::EventNotFound, "poll " + std::to_string(event) + " is not open"};
  const Json chosen = ask.message.get<Json::Object>("response").value_or(Json::Object());
  const auto response = chosen.get<int64_t>(std::string_view(poll->m_question));
  if (!response || *response < 0 || *response >= std::ssize(poll->m_responses))
    throw PlatformRefusal{Error::Unknown, "the response must be a number from 0 to " +
                                              std::to_string(std::ssize(poll->m_responses) - 1)};
  ask.context.database.run("INSERT OR REPLACE INTO votes VALUES (?, ?, ?)", event, account.id, *response);
  return votesByResponse(ask, event);
}

Json pollResults(const PlatformRequest& ask) { return votesByResponse(ask, ask.number("event_id")); }

Json voteOfUser(const PlatformRequest& ask) {
  const int64_t user = ask.number("user_id");
  if (user < 1) throw PlatformRefusal{Error::Unknown, "there is no account " + std::to_string(user)};
  return votesByResponse(ask, ask.number("event_id"), user);
}
}  // namespace server
