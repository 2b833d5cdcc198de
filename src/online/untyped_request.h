#pragma once
#include <functional>
#include <memory>

#include "engine/formats/json_records.h"
#include "online/async_operation.h"
#include "online/requests.h"

namespace online {
// Options for sending a single request.
struct SendOptions {
  bool IgnoreTimeout = false;  // true: the request has no time-out
  // True: if the request fails, it is not sent again, and the player is not asked to try again.
  bool BypassAllErrorHandling = false;
  std::string OverrideServerURL = {};  // the URL to use instead of the game server's
};

// Seconds for which a transaction may be sent again. Later, the server might carry it out a second time.
constexpr int64_t maxTransactionAge = 28 * 86400;

// A request without its C++ type, so that RequestManager can handle all requests alike.
struct UntypedRequest {
  struct Answer {
    uint8_t header = 0;
    void* record = nullptr;      // the object into which the answer is written; exists as long as the request
    const Type* type = nullptr;  // type of the answer's data; null: the server only confirms the request
  };
  Endpoint endpoint;
  Json arguments;
  Answer answer = {};
  std::function<void(bool successful)> end = {};
  std::string ToString() const;  // text for logs, without the arguments, which may be secret; not used yet
};

// Returns the endpoints of all requests in this program. When a server starts, it checks that it can answer
// them all.
std::vector<Endpoint>& allEndpoints();
template <class R>
inline const bool isRegistered = (allEndpoints().push_back(R::endpoint), true);

// Converts the request to an UntypedRequest. `operation` completes or fails when the request ends.
template <class R>
UntypedRequest untypedRequestOf(const R& request, const AsyncOperation<AnswerTo<R>>& operation) {
  static_cast<void>(isRegistered<R>);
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
