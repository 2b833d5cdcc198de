#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "online/question.h"

// Whatever the game asks its server goes this way. Played alone there is no server: the answer is no.
namespace GameLogic {
void sendToServer(online::Question, online::SendOptions);

// Sends it without making the player wait. Whoever needs the answer waits for it:
//   const auto started = tellServer(online::requests::StartBerserk{});
//   co_await started;
template <class Request>
online::AsyncOperation<online::AnswerTo<Request>> tellServer(const Request& request,
                                                             online::SendOptions options = {}) {
  const online::AsyncOperation<online::AnswerTo<Request>> operation;
  sendToServer(online::questionFor(request, operation), std::move(options));
  return operation;
}

// For what the player waits for: when it takes long, the busy overlay comes. Nothing if the server refuses.
//   const auto evolved = co_await ask(online::requests::EvolveMonster{.MonsterId = id});
//   if (!evolved) co_return;
template <class Request>
using Answered = Routine<std::optional<online::AnswerTo<Request>>>;

Routine<> behindOverlay(std::function<bool()> isComplete);
template <class Request>
Answered<Request> ask(Request request) {
  const auto answer = tellServer(request);
  co_await behindOverlay([answer] { return answer.IsComplete(); });
  co_return answer.IsSuccessful() ? std::optional(answer.Data()) : std::nullopt;
}
}  // namespace GameLogic
