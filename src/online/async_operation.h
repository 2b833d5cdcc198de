#pragma once
#include <memory>
#include <utility>

namespace online {
// The future result of a request or of another operation. Wait for it with co_await, then check
// IsSuccessful().
template <class T = bool>
class AsyncOperation {
 public:
  bool IsComplete() const { return m_state->complete; }
  bool IsSuccessful() const { return m_state->successful; }  // true once the request has succeeded
  // The answer; a default-constructed T until the request has ended. After a failure it may say why.
  const T& Data() const { return m_state->data; }
  bool done() const { return IsComplete(); }  // lets routines wait for the operation with co_await

  // Ends the operation. Only the first call counts, so a result never changes after a waiting routine has
  // read it.
  void Complete(T data, bool successful = true) const {
    if (m_state->complete) return;
    *m_state = {std::move(data), true, successful};
  }
  void Fail() const { Complete({}, false); }

 private:
  struct State {
    T data{};
    bool complete = false, successful = false;
  };
  std::shared_ptr<State> m_state = std::make_shared<State>();
};
}  // namespace online
