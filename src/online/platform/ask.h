#pragma once
#include "engine/loop/trace.h"
#include "engine/system/debug_text.h"
#include "online/async_operation.h"
#include "online/platform/trivane_manager.h"

namespace backend {
// What the platform has told, for whoever reads the trace.
template <class T>
void traceTold(const T& what) {
  trace("Told", {{"what", debugText(what)}});
}

using Answered = online::AsyncOperation<Answer>;

// Asks in the name of whoever is logged in. The answer tells why it has failed.
inline Answered ask(TrivaneManager& manager, std::string path, Json arguments = Json::Object()) {
  const Answered operation;
  manager.SendRequest(
      {std::move(path), std::move(arguments), manager.users.session()},
      [operation](const Answer& answer) { operation.Complete(answer, answer.IsSuccessful()); });
  return operation;
}

// The same for a service's own result, which `read` makes of the answer. One that has a status of its own
// says there whether it makes sense.
template <class T, class Read>
online::AsyncOperation<T> ask(TrivaneManager& manager, std::string path, Json arguments, Read read) {
  const online::AsyncOperation<T> operation;
  manager.SendRequest({std::move(path), std::move(arguments), manager.users.session()},
                      [operation, read](const Answer& answer) {
                        T result = read(answer);
                        bool isGood = answer.IsSuccessful();
                        if constexpr (!std::is_same_v<T, bool>) traceTold(result);
                        if constexpr (requires { result.Error.TrivaneError; })
                          isGood = result.Error.TrivaneError == Error::None;
                        operation.Complete(std::move(result), isGood);
                      });
  return operation;
}
template <class T>
online::AsyncOperation<T> refused(T result = {}) {
  const online::AsyncOperation<T> operation;
  operation.Complete(std::move(result), false);
  return operation;
}
}  // namespace backend
