#pragma once

namespace utils {
class JobSystem;
}

// Saves the system calls with which Filament would wake helper threads: there are none. Pass null when the
// engine is destroyed.
void setThreadlessJobSystem(const utils::JobSystem*);
