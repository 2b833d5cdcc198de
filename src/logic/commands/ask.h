#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Functions that send requests to the game server, and show the player that he has to wait.
namespace GameLogic {
void sendToServer(online::UntypedRequest, online::SendOptions);
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendRequest(const Request& request,
                                                              online::SendOptions options) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::untypedRequestOf(request, operation), std::move(options));
  return operation;
}

// Sends a request while the game goes on.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// While the token lives, holds the fight, and shows the busy overlay after a short delay.
[[nodiscard]] Token holdFightWithOverlay();
// Waits for `isComplete`, and shows the busy overlay if that takes long.
Routine<> waitWithOverlay(std::function<bool()> isComplete);

// A routine that returns the answer to a request; nothing if that has failed.
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

// Sends a request, and holds the fight until the answer comes.
template <class Request>
Answered<Request> askServer(Request request) {
  const Token waits = holdFightWithOverlay();
  const auto answer = sendRequest(request, {});
  co_await answer;
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
