#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/untyped_request.h"

// Whatever the game asks its server goes this way. Played alone there is no server: the answer is no.
namespace GameLogic {
void sendToServer(online::UntypedRequest, online::SendOptions);
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendRequest(const Request& request,
                                                              online::SendOptions options) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::untypedRequestOf(request, operation), std::move(options));
  return operation;
}

// Sends it without making the player wait. Whoever needs the answer waits for it:
//   const auto started = sendInBackground(online::requests::StartBerserk{});
//   co_await started;
// A deed is sent until it is done. What is only asked is asked again another time, so nobody hears if it
// fails.
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> sendInBackground(const Request& request) {
  constexpr bool isDeed = Request::endpoint.options & online::Transactional;
  return sendRequest(request, {.BypassAllErrorHandling = !isDeed});
}

// Held while the player waits for what he has asked for: the fight waits with him, and when it takes longer
// than a second, the busy overlay comes. Whoever needs several answers holds one over all of them, and it
// stays.
[[nodiscard]] Token holdFightWithOverlay();
// The same for what need not stop the fight unless it takes long.
Routine<> waitWithOverlay(std::function<bool()> isComplete);

// For what the player waits for. Nothing if the server refuses.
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
