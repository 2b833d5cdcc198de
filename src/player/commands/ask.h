#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Functions for requests to the game server. Without a server, each request fails at once.
namespace GameLogic {
void sendToServer(online::UntypedRequest, online::SendOptions);
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendRequest(const Request& request,
                                                              online::SendOptions options) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::untypedRequestOf(request, operation), std::move(options));
  return operation;
}

// Sends a request while the game goes on. Requests that are not Transactional fail silently.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// Holds the fight while the token lives. After a second, the busy overlay appears, too. Hold one token during
// several requests: otherwise the overlay would flicker.
[[nodiscard]] Token holdFightWithOverlay();
// Waits until `isComplete` returns true. After a second, holds the fight and shows the busy overlay.
Routine<> WaitForRequestIfLong(std::function<bool()> isComplete);

// A routine that sends this kind of request. Returns the answer; an empty optional if the request has failed.
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

// Sends a request and returns the answer; nothing if the request fails. The fight stands still meanwhile.
template <class Request>
Answered<Request> WaitForRequest(Request request) {
  const Token waits = holdFightWithOverlay();
  const auto answer = sendRequest(request, {});
  co_await answer;
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
