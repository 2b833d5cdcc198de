#include "engine/picture/filament_jobs.h"

#include <atomic>
#include <cstdint>
#include <linux/futex.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {
std::atomic<const utils::JobSystem*> s_jobs;
}

// The linker uses these functions in place of Filament's own. Filament then works without helper threads,
// which cost more time than they save.
namespace utils {
// Filament's headers do not declare JobSystem and Condition, so this file does it.
class JobSystem {
  struct ThreadState;
  void loop(ThreadState*);
};
class Condition {
  void pulse(int threads) noexcept;
  std::atomic<uint32_t> m_pulses;
};

// The loop of a helper thread. It is empty, so that the thread ends: helper threads cost more time than they
// save.
void JobSystem::loop(ThreadState*) {}

// Wakes at most `threads` of the threads that wait for this condition.
void Condition::pulse(int threads) noexcept {
  ++m_pulses;
  // The JobSystem has a Condition 4 bytes after its start. No thread waits for that Condition, so skip the
  // system call that wakes threads.
  const auto jobs = reinterpret_cast<const char*>(s_jobs.load());
  if (jobs && reinterpret_cast<const char*>(this) == jobs + sizeof(uint32_t)) return;
  syscall(SYS_futex, &m_pulses, FUTEX_WAKE_PRIVATE, threads, nullptr, nullptr, 0);
}
}  // namespace utils

void skipWakingThreadsOf(const utils::JobSystem* jobs) { s_jobs = jobs; }
