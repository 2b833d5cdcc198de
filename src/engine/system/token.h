#pragma once
#include <functional>
#include <memory>

// Gives something back when it goes: an input lock, a pause, a pooled object. The giver may be gone by then.
class [[nodiscard]] Token {
 public:
  Token() = default;
  explicit Token(std::function<void()> giveBack);
  Token(Token&& other) noexcept;
  Token& operator=(Token&& other) noexcept;
  ~Token();

  void release();  // gives back now; a failure is logged
  void keep();     // never gives back: what was taken stays taken
  explicit operator bool() const { return bool(m_giveBack); }

 private:
  std::function<void()> m_giveBack;
};

// On while anybody holds it: a pause, an input lock, an overlay.
class Switch {
 public:
  [[nodiscard]] Token hold();
  bool on() const { return *m_holds > 0; }

 private:
  std::shared_ptr<int> m_holds = std::make_shared<int>(0);  // outlives the switch in its tokens
};
