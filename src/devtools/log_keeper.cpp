#include "devtools/log_keeper.h"

#include <algorithm>
#include <regex>

#include "engine/fields/fields.h"
#include "engine/formats/dates.h"

namespace DevTools {
namespace {
constexpr const char* severityNames[] = {"Log", "Warning", "Error"};
}  // namespace

std::string LogMessage::textWithStack() const {
  return line.text + (line.stack.empty() ? "" : "\n\n" + line.stack);
}

LogKeeper::LogKeeper() : m_hears(listenToLog([this](const LogLine& line) { storeLine(line); })) {}

void LogKeeper::storeLine(const LogLine& line) {
  const std::lock_guard lock(m_mutex);
  const LogMessage message{++m_heard, systemTime(), line};
  auto& kept = m_kept[line.severity];
  kept.push_back(message);
  if (kept.size() > limit) kept.pop_front();
  m_latest.push_back(message);
  if (m_latest.size() > lastLines) m_latest.pop_front();
  if (!m_file.is_open()) return;
  m_file << formatDate(utcDate(message.time), "yyyy-MM-dd HH:mm:ss") << ' '
         << severityNames[int(line.severity)] << ": " << line.text << '\n'
         << line.stack << std::endl;
}

std::vector<LogMessage> LogKeeper::messages() const {
  const std::lock_guard lock(m_mutex);
  std::vector<LogMessage> all;
  for (auto& [severity, kept] : m_kept) all.insert(all.end(), kept.begin(), kept.end());
  std::ranges::sort(all, {}, &LogMessage::number);
  return all;
}
std::vector<LogMessage> LogKeeper::latestMessages() const {
  const std::lock_guard lock(m_mutex);
  return {m_latest.begin(), m_latest.end()};
}
int LogKeeper::changeCount() const {
  const std::lock_guard lock(m_mutex);
  return m_heard;
}
void LogKeeper::clear() {
  const std::lock_guard lock(m_mutex);
  m_kept.clear();
  m_latest.clear();
  ++m_heard;
}
void LogKeeper::startWritingLinesTo(const std::string& file) {
  const std::lock_guard lock(m_mutex);
  m_file = std::ofstream(file);
}

LogKeeper& logKeeper() {
  // Never deleted, so that it also receives what is logged while the program ends.
  static auto* keeper = new LogKeeper;
  return *keeper;
}

std::string withoutColourTags(std::string text) {
  static const std::regex tags("<color=#[0-9A-Fa-f]*>|</color>");
  return std::regex_replace(text, tags, "");
}
}  // namespace DevTools
