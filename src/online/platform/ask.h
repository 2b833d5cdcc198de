#pragma once
#include <functional>
#include <optional>

#include "engine/loop/trace.h"
#include "engine/system/debug_text.h"
#include "online/async_operation.h"
#include "online/platform/trivane_manager.h"

namespace backend {
// Adds an answer of the backend platform to the trace, which lists what happens in the game.
template <class T>
void traceAnswer(const T& what) {
  trace("Told", {{"what", debugText(what)}});
}

using Answered = online::AsyncOperation<Answer>;

// Sends a request to the backend platform with the current user's session. If it fails, the answer says why.
inline Answered sendAsUser(TrivaneManager& manager, std::string path, Json arguments = Json::Object()) {
  const Answered operation;
  manager.SendRequest(
      {std::move(path), std::move(arguments), manager.users.session()},
      [operation](const Answer& answer) { operation.Complete(answer, answer.IsSuccessful()); });
  return operation;
}

// Sends a request to the backend platform. `read` turns the answer into the result: a T, or an empty
// std::optional<T> if the answer has none. The operation then fails.
template <class T, class Read>
online::AsyncOperation<T> sendAndRead(TrivaneManager& manager, const Request& request, Read read) {
  constexpr bool isRecord = !std::is_same_v<T, bool> && !std::is_same_v<T, std::string>;
  const online::AsyncOperation<T> operation;
  manager.SendRequest(request, [operation, read](const Answer& answer) {
    std::optional<T> result = read(answer);
    if (!result) return operation.Fail();
    bool isGood = answer.IsSuccessful();
    if constexpr (isRecord) traceAnswer(*result);
    if constexpr (requires { result->Error.TrivaneError; })
      isGood = result->Error.TrivaneError == Error::None;
    operation.Complete(std::move(*result), isGood);
  });
  return operation;
}
// Like sendAndRead(), but with the current user's session.
template <class T, class Read>
online::AsyncOperation<T> sendAsUser(TrivaneManager& manager, std::string path, Json arguments, Read read) {
  return sendAndRead<T>(manager, {std::move(path), std::move(arguments), manager.users.session()},
                        std::move(read));
}
template <class T>
online::AsyncOperation<T> failedOperation(T result = {}) {
  const online::AsyncOperation<T> operation;
  operation.Complete(std::move(result), false);
  return operation;
}
}  // namespace backend
