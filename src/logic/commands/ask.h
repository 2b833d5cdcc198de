#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Functions that send requests to the game server. Without a server, each request fails at once.
namespace GameLogic {
void sendToServer(online::UntypedRequest, online::SendOptions);
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendRequest(const Request& request,
                                                              online::SendOptions options) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::untypedRequestOf(request, operation), std::move(options));
  return operation;
}

// Sends a request while the game goes on; `co_await` the result to wait for the answer. A Transactional
// request that fails is sent again; others fail silently.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// Holds the fight while the token lives, and shows the busy overlay after a second. Keep one token for
// several requests in a row, or the overlay disappears between them.
[[nodiscard]] Token holdFightWithOverlay();
// Waits until `isComplete` returns true. If this takes more than a second, the fight is held and the busy
// overlay is shown.
Routine<> waitWithOverlay(std::function<bool()> isComplete);

// The type of a routine that sends this kind of request. It returns the answer, or an empty optional if the
// request has failed.
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

// Sends a request, and holds the fight until the answer arrives. Returns the answer; empty if the request has
// failed.
template <class Request>
Answered<Request> askServer(Request request) {
  const Token waits = holdFightWithOverlay();
  const auto answer = sendRequest(request, {});
  co_await answer;
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
