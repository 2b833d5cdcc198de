#pragma once
#include <memory>
#include <utility>

namespace online {
// What a request will bring. Copies stand for the same operation, so the one who asked and the one who hears
// the answer each hold one:
//   const auto renamed = co_await userService.ChangeCurrentUserAlias("Mo");
//   if (renamed.IsSuccessful()) greet(renamed.Data());
template <class T = bool>
class AsyncOperation {
 public:
  bool IsComplete() const { return m_state->complete; }
  bool IsSuccessful() const { return m_state->successful; }  // complete, and it worked
  const T& Data() const { return m_state->data; }            // a fresh T until there is a result
  bool done() const { return IsComplete(); }                 // what routines ask

  // Only the first end counts: what a waiting routine has read stays true.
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
