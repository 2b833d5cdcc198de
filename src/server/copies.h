#pragma once
#include <condition_variable>
#include <filesystem>
#include <future>
#include <map>
#include <mutex>
#include <set>
#include <string>

namespace server {
// Files of what stands in the memory, too, should that be damaged. They are written beside whoever plays on,
// every 20 seconds and at the end: nobody waits for the disk.
class Copies {
 public:
  explicit Copies(std::filesystem::path f) : folder(std::move(f)) {}
  ~Copies();  // once all are written

  const std::filesystem::path folder;
  void write(const std::string& name, std::string bytes);  // what cannot be written is told in the log

 private:
  void writeAll();
  void tell(const std::exception&);

  std::mutex m_mutex;  // over the next two lines
  std::map<std::string, std::string> m_waiting;
  bool m_isWriting = false, m_ends = false;
  std::condition_variable m_hurries;
  std::set<std::string> m_told;
  std::future<void> m_writing;
};
}  // namespace server
