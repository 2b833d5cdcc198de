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
  double StartTime = 0, EndTime = 0;  // in UTC
  FIELDS(Id, Name, StartTime, EndTime, Data, Meta)
};
struct PollQuestion {
  FreeText Language, Name;
  std::vector<FreeText> Responses;
  std::vector<int> Results;  // for each response, where the answers were asked for
  FIELDS(Language, Name, Responses, Results)
};
std::string responsesString(const PollQuestion&);  // "Whale, Crab"

struct Poll {
  PollEvent Event;
  int64_t Id = 0;
  FreeText Name;
  std::vector<PollQuestion> Questions;
  std::optional<double> CompletionDate;
  FIELDS(Event, Id, Name, Questions, CompletionDate)
};

// What the makers ask all players. Each call brings a list of its own; what makes no sense in it is left out.
class PollService {
 public:
  using Polls = std::vector<Poll>;
  using Questions = std::vector<PollQuestion>;
  explicit PollService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<Polls> GetAll();
  // For each question, by its name, the number of the response. Brings all answers so far.
  online::AsyncOperation<Questions> Vote(int64_t eventId, const std::map<std::string, int>& response);
  online::AsyncOperation<Questions> GetResult(int64_t eventId);
  online::AsyncOperation<Questions> GetUserResponse(int64_t eventId, int64_t userId = 0);  // 0: the player's

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
