#pragma once

namespace utils {
class JobSystem;
}

// Spares Filament useless system calls: this job system has no threads to wake. Pass null once the engine is
// destroyed.
void skipWakingThreadsOf(const utils::JobSystem*);
