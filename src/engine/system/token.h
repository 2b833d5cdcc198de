#pragma once
#include <functional>
#include <memory>

// Calls a function when it is destroyed, to give something back: an input lock, a pause, a pooled object.
// Whoever has given the token may have been destroyed by then.
class [[nodiscard]] Token {
 public:
  Token() = default;
  explicit Token(std::function<void()> giveBack);
  Token(Token&& other) noexcept;
  Token& operator=(Token&& other) noexcept;
  ~Token();

  void release();  // gives back now; an exception is logged
  void keep();     // never gives back: what was taken stays taken
  explicit operator bool() const { return bool(m_giveBack); }

 private:
  std::function<void()> m_giveBack;
};

// On while at least one token of it is held. Used for example for pauses, input locks and overlays.
class Switch {
 public:
  [[nodiscard]] Token hold();
  bool on() const { return *m_holds > 0; }

 private:
  // The number of tokens that are held. The tokens share it, because they may outlive the switch.
  std::shared_ptr<int> m_holds = std::make_shared<int>(0);
};
