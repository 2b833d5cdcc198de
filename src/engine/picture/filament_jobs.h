#pragma once

namespace utils {
class JobSystem;
}

// Stops Filament from waking its helper threads: that takes longer than the jobs that they would do. Pass
// null after the engine has been destroyed.
void setThreadlessJobSystem(const utils::JobSystem*);
