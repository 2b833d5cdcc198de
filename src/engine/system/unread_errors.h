#pragma once
#include <algorithm>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/log.h"

// Keeps the errors that are logged while it lives, until somebody reads them. Any thread may log errors.
class UnreadErrors {
 public:
  // Returns how many unread errors contain this text. After that, they count as read.
  int read(std::string_view text);
  // Errors that contain this text count as read, whether they were logged before or come later.
  void tolerate(std::string text);
  // Returns the texts of all unread errors, oldest first. After that, they count as read.
  std::vector<std::string> readAll();

 private:
  std::mutex m_mutex;
  std::vector<std::string> m_texts, m_tolerated;
  Token m_hearing = listenToLog([this](const LogLine& line) {
    if (line.severity != Severity::Error) return;
    const std::lock_guard lock(m_mutex);
    const auto isIn = [&](auto& text) { return line.text.find(text) != line.text.npos; };
    if (std::ranges::none_of(m_tolerated, isIn)) m_texts.push_back(line.text);
  });
};
