#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Functions that send requests to the game server: all but a few, such as the login and saving the profile.
// Without a server, each request fails at once.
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
// A request with the option Transactional is sent again if the connection is lost, and the player is told if
// the server refuses it. Any other request is sent once, and the player is not told if it fails.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// Holds the fight while the player waits for an answer, and shows the busy overlay after a second. For
// several requests in a row, hold one token over all of them: otherwise the overlay disappears between two
// answers.
[[nodiscard]] Token holdFightWithOverlay();
// Waits until `isComplete` returns true. If this takes more than a second, the fight is held and the busy
// overlay is shown.
Routine<> waitWithOverlay(std::function<bool()> isComplete);

// Sends a request while the player waits, and returns the answer; empty if the server refuses:
//   const auto evolved = co_await ask(online::requests::EvolveMonster{.MonsterId = id});
//   if (!evolved) co_return;
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

template <class Request>
Answered<Request> ask(Request request) {
  const Token waits = holdFightWithOverlay();
  const auto answer = sendRequest(request, {});
  co_await answer;
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
