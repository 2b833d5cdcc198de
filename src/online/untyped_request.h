#pragma once
#include <functional>
#include <memory>

#include "engine/formats/json_records.h"
#include "online/async_operation.h"
#include "online/requests.h"

namespace online {
// What sets a request apart from others of its kind.
struct SendOptions {
  bool IgnoreTimeout = false;           // it may take as long as it needs
  bool BypassAllErrorHandling = false;  // its first failure is the last, and the player does not hear of it
  std::string OverrideServerURL = {};   // where to ask instead of the game server
};

// So many seconds a game may ask for the same deed again. Later the server has forgotten that it was done.
constexpr int64_t maxTransactionAge = 28 * 86400;

// A request without its type: whoever passes it on need not know what is asked.
struct UntypedRequest {
  struct Answer {
    uint8_t header = 0;
    void* record = nullptr;      // kept by `end`
    const Type* type = nullptr;  // none: nothing but yes is to be said
  };
  Endpoint endpoint;
  Json arguments;
  Answer answer = {};
  std::function<void(bool successful)> end = {};
  std::string ToString() const;  // for whoever makes the game: what is asked may be secret
};

// All that this program can ask, known before it starts: so a server in it can say at once what it does not
// answer.
std::vector<Endpoint>& allEndpoints();
template <class R>
inline const bool isQuestion = (allEndpoints().push_back(R::endpoint), true);

// Ends the operation when it ends.
template <class R>
UntypedRequest untypedRequestOf(const R& request, const AsyncOperation<AnswerTo<R>>& operation) {
  static_cast<void>(isQuestion<R>);
  const auto answer = std::make_shared<AnswerTo<R>>();
  UntypedRequest question{.endpoint = R::endpoint, .arguments = toJson(request)};
  if constexpr (requires { R::answer; })
    question.answer = {R::answer.header, answer.get(), &typeOf<AnswerTo<R>>()};
  else
    *answer = true;
  question.end = [operation, answer](bool successful) {
    if constexpr (requires { answer->Successful; }) successful = successful && answer->Successful;
    if (successful)
      operation.Complete(std::move(*answer));
    else
      operation.Fail();
  };
  return question;
}
}  // namespace online
