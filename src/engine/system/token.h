#pragma once
#include <functional>
#include <memory>

// Holds something, such as an input lock or a pause, until the token is destroyed.
class [[nodiscard]] Token {
 public:
  Token() = default;
  // `giveBack` must work even if the object that has made the token is destroyed.
  explicit Token(std::function<void()> giveBack);
  Token(Token&& other) noexcept;
  Token& operator=(Token&& other) noexcept;
  ~Token();

  // Gives back what the token holds, such as an input lock.
  void release();
  // Forgets what the token holds: an input lock, for example, then stays for ever.
  void neverRelease();
  explicit operator bool() const { return bool(m_giveBack); }

 private:
  std::function<void()> m_giveBack;
};

// A switch that is on while somebody holds at least one of its tokens.
class Switch {
 public:
  [[nodiscard]] Token hold();
  bool on() const { return *m_holds > 0; }

 private:
  // The number of held tokens. They share it, because they can outlive the Switch.
  std::shared_ptr<int> m_holds = std::make_shared<int>(0);
};
