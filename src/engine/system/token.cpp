#include "engine/system/token.h"

#include <utility>

#include "engine/system/log.h"

Token::Token(std::function<void()> giveBack) : m_giveBack(std::move(giveBack)) {}
Token::Token(Token&& other) noexcept : m_giveBack(std::exchange(other.m_giveBack, {})) {}
Token::~Token() { release(); }

Token& Token::operator=(Token&& other) noexcept {
  auto next = std::exchange(other.m_giveBack, {});
  release();
  m_giveBack = std::move(next);
  return *this;
}

void Token::release() {
  callAndLogErrors([this] {
    if (auto giveBack = std::exchange(m_giveBack, {})) giveBack();
  });
}

void Token::neverRelease() { m_giveBack = {}; }

Token Switch::hold() {
  ++*m_holds;
  return Token([holds = m_holds] { --*holds; });
}
