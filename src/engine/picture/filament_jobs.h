#pragma once

namespace utils {
class JobSystem;
}

// Filament has threads that help with jobs of a few microseconds. Waking them takes longer than the jobs, so
// these threads end at once, and the thread that draws runs all jobs.
//
// Call this with the engine's JobSystem once it exists, so that Filament no longer tries to wake the threads.
// Call it with null after the engine has been destroyed.
void setThreadlessJobSystem(const utils::JobSystem*);
