#include "engine/system/unread_errors.h"

#include <utility>

int UnreadErrors::read(std::string_view text) {
  const std::lock_guard lock(m_mutex);
  return int(std::erase_if(m_texts, [&](auto& error) { return error.find(text) != error.npos; }));
}

void UnreadErrors::tolerate(std::string text) {
  read(text);
  const std::lock_guard lock(m_mutex);
  m_tolerated.push_back(std::move(text));
}

std::vector<std::string> UnreadErrors::readAll() {
  const std::lock_guard lock(m_mutex);
  return std::exchange(m_texts, {});
}
