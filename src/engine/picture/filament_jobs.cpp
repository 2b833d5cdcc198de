#include "engine/picture/filament_jobs.h"

#include <atomic>
#include <cstdint>
#include <linux/futex.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {
std::atomic<const utils::JobSystem*> s_jobs;
}

// Replaces two functions of Filament's shared library, so that its helper threads end: the linker prefers the
// program's own functions.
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

// The loop of a helper thread. It is empty, so that the thread ends.
void JobSystem::loop(ThreadState*) {}

// Wakes the threads that wait for this condition.
void Condition::pulse(int threads) noexcept {
  ++m_pulses;
  // No thread waits for the Condition inside the JobSystem, 4 bytes after its start: save the system call.
  if (reinterpret_cast<const char*>(this) == reinterpret_cast<const char*>(s_jobs.load()) + sizeof(uint32_t))
    return;
  syscall(SYS_futex, &m_pulses, FUTEX_WAKE_PRIVATE, threads, nullptr, nullptr, 0);
}
}  // namespace utils

void setThreadlessJobSystem(const utils::JobSystem* jobs) { s_jobs = jobs; }
