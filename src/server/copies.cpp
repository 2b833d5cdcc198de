#include "server/copies.h"

#include "engine/system/files.h"
#include "engine/system/log.h"

namespace server {
Copies::~Copies() {
  if (m_writing.valid()) m_writing.wait();
}

void Copies::write(const std::string& name, std::string bytes) {
  const std::lock_guard lock(m_mutex);
  m_waiting.insert_or_assign(name, std::move(bytes));
  if (std::exchange(m_isWriting, true)) return;
  m_writing = std::async(std::launch::async, [this] { writeAll(); });
}

void Copies::writeAll() {
  for (std::unique_lock lock(m_mutex);; lock.lock()) {
    m_isWriting = !m_waiting.empty();
    if (!m_isWriting) return;
    const auto next = m_waiting.extract(m_waiting.begin());
    lock.unlock();
    try {
      writeSecretCopy(folder / next.key(), next.mapped());
    } catch (const std::exception& e) {
      if (m_told.insert(e.what()).second) logError(std::string("A profile has no copy: ") + e.what());
    }
  }
}

std::optional<std::string> Copies::read(const std::string& name) {
  if (m_writing.valid()) m_writing.wait();
  return readFileIfAny(folder / name);
}
}  // namespace server
