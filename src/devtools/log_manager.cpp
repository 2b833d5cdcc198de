#include "devtools/log_manager.h"

#include <algorithm>
#include <regex>

#include "engine/fields/fields.h"
#include "engine/formats/dates.h"

namespace DebugView {
namespace {
constexpr const char* severityNames[] = {"Log", "Warning", "Error"};
}  // namespace

std::string LogMessage::GetStackTrace() const {
  return line.text + (line.stack.empty() ? "" : "\n\n" + line.stack);
}

LogManager::LogManager() : m_hears(listenToLog([this](const LogLine& line) { OnLogReceived(line); })) {}

void LogManager::OnLogReceived(const LogLine& line) {
  const std::lock_guard lock(m_mutex);
  const LogMessage message{++m_heard, systemTime(), line};
  auto& kept = m_kept[line.severity];
  kept.push_back(message);
  if (kept.size() > limit) kept.pop_front();
  m_latest.push_back(message);
  if (m_latest.size() > lastLines) m_latest.pop_front();
  if (!m_file.is_open()) return;
  m_file << formatDate(TimeUtil::ToDateTime(message.time), "yyyy-MM-dd HH:mm:ss") << ' '
         << severityNames[int(line.severity)] << ": " << line.text << '\n'
         << line.stack << std::endl;
}

std::vector<LogMessage> LogManager::GetMessages() const {
  const std::lock_guard lock(m_mutex);
  std::vector<LogMessage> all;
  for (auto& [severity, kept] : m_kept) all.insert(all.end(), kept.begin(), kept.end());
  std::ranges::sort(all, {}, &LogMessage::number);
  return all;
}
std::vector<LogMessage> LogManager::latestMessages() const {
  const std::lock_guard lock(m_mutex);
  return {m_latest.begin(), m_latest.end()};
}
int LogManager::changeCount() const {
  const std::lock_guard lock(m_mutex);
  return m_heard;
}
void LogManager::ClearLog() {
  const std::lock_guard lock(m_mutex);
  m_kept.clear();
  m_latest.clear();
  ++m_heard;
}
void LogManager::startWritingLinesTo(const std::string& file) {
  const std::lock_guard lock(m_mutex);
  m_file = std::ofstream(file);
}

LogManager& logManager() {
  // Never deleted, so that it also receives what is logged while the program ends.
  static auto* keeper = new LogManager;
  return *keeper;
}

std::string StripColourTags(std::string text) {
  static const std::regex tags("<color=#[0-9A-F]*>|</color>");
  return std::regex_replace(text, tags, "");
}
}  // namespace DebugView
