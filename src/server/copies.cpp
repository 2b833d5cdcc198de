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
  if (m_isWriting) return;
  try {
    m_writing = std::async(std::launch::async, [this] { writeAll(); });
    m_isWriting = true;
  } catch (const std::exception& e) {  // the next one tries again
    tell(e);
  }
}

void Copies::tell(const std::exception& e) {
  if (m_told.insert(e.what()).second) logError(std::string("A profile has no copy: ") + e.what());
}

void Copies::writeAll() {
  for (std::unique_lock lock(m_mutex);;) {
    m_isWriting = !m_waiting.empty();
    if (!m_isWriting) return;
    const auto [name, bytes] = *m_waiting.begin();
    lock.unlock();
    try {
      writeSecretCopy(folder / name, bytes);
    } catch (const std::exception& e) {
      tell(e);
    }
    lock.lock();
    if (m_waiting.at(name) == bytes) m_waiting.erase(name);
  }
}

std::optional<std::string> Copies::read(const std::string& name) {
  {
    const std::lock_guard lock(m_mutex);
    if (const auto newer = m_waiting.find(name); newer != m_waiting.end()) return newer->second;
  }
  return readFileIfAny(folder / name);
}
}  // namespace server
