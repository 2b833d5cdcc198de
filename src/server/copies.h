#pragma once
#include <condition_variable>
#include <filesystem>
#include <future>
#include <map>
#include <mutex>
#include <set>
#include <string>

namespace server {
// Writes copies of the players' profiles to files in the background, in case the database is damaged.
class Copies {
 public:
  explicit Copies(std::filesystem::path f) : folder(std::move(f)) {}
  ~Copies();  // waits until all copies are written

  const std::filesystem::path folder;
  // Returns at once. Another thread writes the file `name` later.
  void writeLater(const std::string& name, std::string bytes);

 private:
  void writeWaitingCopies();
  void logWriteErrorOnce(const std::exception&);

  std::mutex m_mutex;  // protects m_waiting, m_isWriting and m_ends
  std::map<std::string, std::string> m_waiting;
  bool m_isWriting = false, m_ends = false;
  std::condition_variable m_hurries;
  std::set<std::string> m_told;
  std::future<void> m_writing;
};
}  // namespace server
