#pragma once
#include <deque>
#include <fstream>
#include <map>
#include <mutex>
#include <vector>

#include "engine/system/log.h"

namespace DebugView {
struct LogMessage {
  int number = 0;   // each line has a higher number than the one before
  double time = 0;  // in seconds since 1970
  LogLine line;

  std::string GetStackTrace() const;  // returns the text, and below it the call stack if there is one
};

// Keeps the last log lines of each severity, so that warnings never push out an error. All threads may log.
class LogManager {
 public:
  static constexpr size_t limit = 15, lastLines = 30;
  LogManager();

  std::vector<LogMessage> GetMessages() const;     // the last 15 lines of each severity, the oldest first
  std::vector<LogMessage> latestMessages() const;  // the last 30 lines of any severity
  int changeCount() const;  // returns a number that grows with each line and each ClearLog()
  void ClearLog();
  // Writes all later lines to this file, each at once. Replaces what the file contained.
  void startWritingLinesTo(const std::string& file);

 private:
  void OnLogReceived(const LogLine&);
  mutable std::mutex m_mutex;
  std::map<Severity, std::deque<LogMessage>> m_kept;
  std::deque<LogMessage> m_latest;
  int m_heard = 0;
  std::ofstream m_file;
  Token m_hears;
};
// Returns the only LogManager. The first call creates it, and it stores log lines from then on.
LogManager& logManager();

std::string StripColourTags(std::string text);  // removes colour tags, such as <color=#05F> and </color>
}  // namespace DebugView
