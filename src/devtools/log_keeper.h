#pragma once
#include <deque>
#include <fstream>
#include <map>
#include <mutex>
#include <vector>

#include "engine/system/log.h"

namespace DevTools {
struct LogMessage {
  int number = 0;   // in the order in which they came
  double time = 0;  // in seconds since 1970
  LogLine line;

  std::string whole() const;  // with who called
};

// Keeps the newest lines of the log, of each severity alone: so many warnings never push the one error away.
// Any thread may log while another one looks.
class LogKeeper {
 public:
  static constexpr size_t limit = 15, lastLines = 30;
  LogKeeper();

  std::vector<LogMessage> messages() const;  // the oldest first
  std::vector<LogMessage> latest() const;    // whatever their severity
  int heard() const;                         // so many lines since the beginning
  void clear();
  void writeTo(const std::string& file);  // from now on, in place of what stood there; each line at once

 private:
  void hear(const LogLine&);
  mutable std::mutex m_mutex;
  std::map<Severity, std::deque<LogMessage>> m_kept;
  std::deque<LogMessage> m_latest;
  int m_heard = 0;
  std::ofstream m_file;
  Token m_hears;
};
LogKeeper& logKeeper();  // hears from its first use on

std::string withoutColours(std::string text);  // what texts mean by <color=#05F>…</color>
}  // namespace DevTools
