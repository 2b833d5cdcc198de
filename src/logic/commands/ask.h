#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Functions that send requests to the game server. A few requests, such as the login and the save of the
// profile, are sent without them. Without a server, each request fails at once.
namespace GameLogic {
void sendToServer(online::UntypedRequest, online::SendOptions);
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendRequest(const Request& request,
                                                              online::SendOptions options) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::untypedRequestOf(request, operation), std::move(options));
  return operation;
}

// Sends a request while the game goes on. The caller can wait for the answer:
//   const auto started = sendInBackground(online::requests::StartBerserk{});
//   co_await started;
// If a request with the option Transactional fails, it is sent again, and the player may see an error. Any
// other request is not repeated after a failure, and the player does not notice it.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// Returns a token that holds the fight while the player waits for an answer. After a second it also shows the
// busy overlay. For several requests in a row, hold one token until the last answer: otherwise the overlay
// disappears between two answers.
[[nodiscard]] Token holdFightWithOverlay();
// Waits until `isComplete` returns true. If this takes more than a second, the fight is held and the busy
// overlay is shown.
Routine<> waitWithOverlay(std::function<bool()> isComplete);

// The type of a routine that sends this kind of request. It returns the answer, or an empty optional if the
// request has failed.
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

// Sends a request while the player waits, and returns the answer; empty if the request has failed:
//   const auto evolved = co_await askServer(online::requests::EvolveMonster{.MonsterId = id});
//   if (!evolved) co_return;
template <class Request>
Answered<Request> askServer(Request request) {
  const Token waits = holdFightWithOverlay();
  const auto answer = sendRequest(request, {});
  co_await answer;
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
