#pragma once
#include <memory>
#include <utility>

namespace online {
// The result of a request, for which a routine can wait with co_await.
template <class T = bool>
class AsyncOperation {
 public:
  bool IsComplete() const { return m_state->complete; }
  bool IsSuccessful() const { return m_state->successful; }  // true once the request has succeeded
  // Returns the request's answer; after a failure, this may say why.
  const T& Data() const { return m_state->data; }
  bool done() const { return IsComplete(); }  // the same as IsComplete(), under the name that co_await needs

  // Ends the operation; only the first call counts.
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
