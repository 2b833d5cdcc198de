#include "online/platform/poll_service.h"

#include "engine/formats/dates.h"
#include "online/platform/ask.h"

namespace backend {
namespace {
std::optional<double> dateIn(const Json& json, std::string_view name) {
  return readDate(json.get<std::string>(name).value_or(""));
}

std::optional<QuestionAndResult> readQuestion(const Json& json, bool withResults) {
  const auto language = json.get<std::string>("language"), name = json.get<std::string>("name");
  const auto responses = json.get<Json::List>("responses"), results = json.get<Json::List>("results");
  if (!language || !name || !responses || (withResults && !results)) return {};
  QuestionAndResult question{*language, *name, {}, {}};
  for (const Json& response : *responses) {
    const auto* text = response.as<std::string>();
    question.Responses.push_back(text ? *text : response.text());
  }
  for (const Json& result : withResults ? *results : Json::List())
    question.Results.push_back(static_cast<int>(result.nearestWholeNumber().value_or(0)));
  return question;
}

std::optional<PollEvent> readEvent(const Json& json) {
  const auto id = json.get<int64_t>("id");
  const auto name = json.get<std::string>("name"), data = json.get<std::string>("data"),
             meta = json.get<std::string>("meta");
  const auto start = dateIn(json, "start_time"), end = dateIn(json, "end_time");
  if (!id || !name || !data || !meta || !start || !end) return {};
  return PollEvent{*id, *name, *data, *meta, *start, *end};
}

// Returns none if the poll or one of its questions cannot be read.
std::optional<Poll> readPoll(const Json& json) {
  const Json *eventJson = json.find("event"), *pollJson = json.find("poll");
  const auto event = eventJson ? readEvent(*eventJson) : std::nullopt;
  if (!event || !pollJson) return {};
  const auto id = pollJson->get<int64_t>("id");
  const auto name = pollJson->get<std::string>("name");
  const auto questions = pollJson->get<Json::List>("data");
  const Json* completed = pollJson->find("completion_date");
  if (!id || !name || !questions || !completed) return {};
  Poll poll{*event, *id, *name, {}, dateIn(*pollJson, "completion_date")};
  if (!completed->isNull() && !poll.CompletionDate) return {};
  for (const Json& one : *questions) {
    auto question = readQuestion(one, false);
    if (!question) return {};
    poll.Questions.push_back(std::move(*question));
  }
  return poll;
}

PollService::Polls readPolls(const Answer& answer) {
  PollService::Polls polls;
  for (const Json* json : objectsIn(answer.Data, "polls")) {
    if (auto poll = readPoll(*json)) polls.push_back(std::move(*poll));
  }
  return polls;
}

// Returns the valid questions in the server's answer, which may contain several lists of them.
PollService::Questions readQuestions(const Answer& answer) {
  PollService::Questions questions;
  const auto* lists = answer.Data.as<Json::Object>();
  if (!answer.IsSuccessful() || !lists) return questions;
  for (const auto& [name, list] : *lists) {
    for (const Json* json : objectsIn(answer.Data, name)) {
      if (auto question = readQuestion(*json, true)) questions.push_back(std::move(*question));
    }
  }
  return questions;
}
}  // namespace

online::AsyncOperation<PollService::Polls> PollService::GetAll() {
  return sendAsUser<Polls>(m_manager, "/poll/v1.2/all", Json::Object(), readPolls);
}

online::AsyncOperation<PollService::Questions> PollService::Vote(
    int64_t eventId, const std::map<std::string, int>& responseByQuestion) {
  Json chosen = Json::Object();
  for (const auto& [question, number] : responseByQuestion) chosen[question] = number;
  return sendAsUser<Questions>(m_manager, "/poll/v1.2/user/vote",
                               Json::Object{{"event_id", eventId}, {"response", chosen}}, readQuestions);
}

online::AsyncOperation<PollService::Questions> PollService::GetResult(int64_t eventId) {
  return sendAsUser<Questions>(m_manager, "/poll/v1.2/results", Json::Object{{"event_id", eventId}},
                               readQuestions);
}

online::AsyncOperation<PollService::Questions> PollService::GetUserResponse(int64_t eventId, int64_t userId) {
  const User* user = m_manager.users.CurrentUser();
  if (userId < 1 && !user) return failedOperation<Questions>();
  return sendAsUser<Questions>(
      m_manager, "/poll/v1.2/user/status",
      Json::Object{{"event_id", eventId}, {"user_id", userId < 1 ? user->TrivaneID : userId}}, readQuestions);
}

std::string ResonsesString(const QuestionAndResult& question) {
  std::string text;
  for (const std::string& response : question.Responses) text += response + ", ";
  text.resize(text.find_last_not_of(", ") + 1);
  return text;
}
}  // namespace backend
