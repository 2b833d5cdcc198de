#include "engine/picture/filament_jobs.h"

#include <atomic>
#include <cstdint>
#include <linux/futex.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {
std::atomic<const utils::JobSystem*> s_jobs;
}

// Replaces two functions of Filament, and declares their classes, which its headers lack.
namespace utils {
class JobSystem {
  struct ThreadState;
  void loop(ThreadState*);
};
class Condition {
  void pulse(int threads) noexcept;
  std::atomic<uint32_t> m_pulses;
};

// Ends a helper thread at once: waking it takes longer than its short jobs.
void JobSystem::loop(ThreadState*) {}

// Wakes the threads that wait for this condition.
void Condition::pulse(int threads) noexcept {
  ++m_pulses;
  // Skip the JobSystem's condition, which follows its 4-byte lock: no thread waits for it.
  if (reinterpret_cast<const char*>(this) == reinterpret_cast<const char*>(s_jobs.load()) + sizeof(uint32_t))
    return;
  syscall(SYS_futex, &m_pulses, FUTEX_WAKE_PRIVATE, threads, nullptr, nullptr, 0);
}
}  // namespace utils

void setThreadlessJobSystem(const utils::JobSystem* jobs) { s_jobs = jobs; }
