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
struct QuestionAndResult {
  FreeText Language, Name;
  std::vector<FreeText> Responses;
  // How often each response was chosen. Empty in the answer to GetAll().
  std::vector<int> Results;
  FIELDS(Language, Name, Responses, Results)
};
// Returns all responses in one text, such as "Whale, Crab".
std::string ResonsesString(const QuestionAndResult&);

struct Poll {
  PollEvent Event;
  int64_t Id = 0;
  FreeText Name;
  std::vector<QuestionAndResult> Questions;
  std::optional<double> CompletionDate;
  FIELDS(Event, Id, Name, Questions, CompletionDate)
};

// Questions that the makers of the game ask all players. Nothing in the game uses this yet.
class PollService {
 public:
  using Polls = std::vector<Poll>;
  using Questions = std::vector<QuestionAndResult>;
  explicit PollService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<Polls> GetAll();
  // Sends the player's answers to a poll. `responseByQuestion` maps the name of each question to the index of
  // the chosen response.
  online::AsyncOperation<Questions> Vote(int64_t eventId,
                                         const std::map<std::string, int>& responseByQuestion);
  online::AsyncOperation<Questions> GetResult(int64_t eventId);
  // Returns the responses of the account `userId`; 0: those of the player who is logged in.
  online::AsyncOperation<Questions> GetUserResponse(int64_t eventId, int64_t userId = 0);

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
