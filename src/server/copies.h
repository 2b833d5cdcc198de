#pragma once
#include <filesystem>
#include <future>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>

namespace server {
// Files of what stands in the memory, too, should that be damaged. They are written beside whoever plays on:
// nobody waits for the disk.
class Copies {
 public:
  explicit Copies(std::filesystem::path f) : folder(std::move(f)) {}
  ~Copies();  // once all are written

  const std::filesystem::path folder;
  void write(const std::string& name, std::string bytes);  // what cannot be written is told in the log
  std::optional<std::string> read(const std::string& name);

 private:
  void writeAll();
  void tell(const std::exception&);

  std::mutex m_mutex;                            // over the next two
  std::map<std::string, std::string> m_waiting;  // until they are written
  bool m_isWriting = false;
  std::set<std::string> m_told;
  std::future<void> m_writing;
};
}  // namespace server
