#include "server/copies.h"

#include <utility>

#include "engine/system/files.h"
#include "engine/system/log.h"

namespace server {
namespace {
// A saved profile waits at most about this long until it is copied to a file. If the database is lost, at
// most the saves that still wait are lost.
constexpr std::chrono::seconds pause(20);
// If this many copies of players' profiles wait, they are written without the usual delay, to save memory.
constexpr size_t most = 1000;
}  // namespace

Copies::~Copies() {
  {
    const std::lock_guard lock(m_mutex);
    m_ends = true;
  }
  m_hurries.notify_one();
  if (m_writing.valid()) m_writing.wait();
}

void Copies::writeLater(const std::string& name, std::string bytes) {
  const std::lock_guard lock(m_mutex);
  m_waiting.insert_or_assign(name, std::move(bytes));
  if (m_waiting.size() >= most) m_hurries.notify_one();
  if (m_isWriting) return;
  try {
    m_writing = std::async(std::launch::async, [this] { writeWaitingCopies(); });
    m_isWriting = true;
  } catch (const std::exception& e) {  // no thread could be started; the next writeLater() tries again
    logWriteErrorOnce(e);
  }
}

void Copies::logWriteErrorOnce(const std::exception& e) {
  if (m_told.insert(e.what()).second)
    logError(std::string("The copy of a profile cannot be written: ") + e.what());
}

void Copies::writeWaitingCopies() {
  std::unique_lock lock(m_mutex);
  while (!m_waiting.empty()) {
    m_hurries.wait_for(lock, pause, [this] { return m_ends || m_waiting.size() >= most; });
    const auto all = std::exchange(m_waiting, {});
    lock.unlock();
    for (auto& [name, bytes] : all) {
      try {
        writeSecretUnsynced(folder / name, bytes);
      } catch (const std::exception& e) {
        logWriteErrorOnce(e);
      }
    }
    lock.lock();
  }
  m_isWriting = false;
}
}  // namespace server
