#pragma once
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
  // Returns the texts of all unread errors, oldest first. After that, they count as read.
  std::vector<std::string> readAll();

 private:
  std::mutex m_mutex;
  std::vector<std::string> m_texts;
  Token m_hearing = listenToLog([this](const LogLine& line) {
    if (line.severity != Severity::Error) return;
    const std::lock_guard lock(m_mutex);
    m_texts.push_back(line.text);
  });
};
