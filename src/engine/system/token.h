#pragma once
#include <functional>
#include <memory>

// Holds something that has to be given back, such as an input lock or a pause. The destructor gives it back.
class [[nodiscard]] Token {
 public:
  Token() = default;
  // `giveBack` must work even if the object that has made the token is destroyed.
  explicit Token(std::function<void()> giveBack);
  Token(Token&& other) noexcept;
  Token& operator=(Token&& other) noexcept;
  ~Token();

  // Gives back what the token holds, such as an input lock, and makes the token empty. Throws nothing.
  void release();
  // Makes the token empty without giving back what it holds: an input lock, for example, then stays for ever.
  void neverRelease();
  explicit operator bool() const { return bool(m_giveBack); }

 private:
  std::function<void()> m_giveBack;
};

// A switch that is on while at least one of its tokens is held, for example for pauses and input locks.
class Switch {
 public:
  [[nodiscard]] Token hold();
  bool on() const { return *m_holds > 0; }

 private:
  // How many tokens from hold() are not released yet. A token can outlive this Switch, so all of them share
  // the number.
  std::shared_ptr<int> m_holds = std::make_shared<int>(0);
};
