#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "online/async_operation.h"

namespace backend {
class TrivaneManager;

struct PollEvent {
  int64_t Id = 0;
  FreeText Name, Data, Meta;
  double StartTime = 0, EndTime = 0;  // seconds since 1970, in UTC
  FIELDS(Id, Name, StartTime, EndTime, Data, Meta)
};
struct PollQuestion {
  FreeText Language, Name;
  std::vector<FreeText> Responses;
  // How many players chose each response. Empty in the answer to GetAll().
  std::vector<int> Results;
  FIELDS(Language, Name, Responses, Results)
};
// Returns all responses in one text, such as "Whale, Crab".
std::string possibleResponsesText(const PollQuestion&);

struct Poll {
  PollEvent Event;
  int64_t Id = 0;
  FreeText Name;
  std::vector<PollQuestion> Questions;
  std::optional<double> CompletionDate;
  FIELDS(Event, Id, Name, Questions, CompletionDate)
};

// Loads polls, and sends the player's answers. Only tests use it.
class PollService {
 public:
  using Polls = std::vector<Poll>;
  using Questions = std::vector<PollQuestion>;
  explicit PollService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<Polls> GetAll();
  // Answers a poll. `response` maps the name of each question to the index of the chosen answer.
  online::AsyncOperation<Questions> Vote(int64_t eventId, const std::map<std::string, int>& response);
  online::AsyncOperation<Questions> GetResult(int64_t eventId);
  // Returns a player's answers to a poll; `userId` 0 is the current player.
  online::AsyncOperation<Questions> GetUserResponse(int64_t eventId, int64_t userId = 0);

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
