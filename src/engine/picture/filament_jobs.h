#pragma once

namespace utils {
class JobSystem;
}

// Stops Filament from waking its helper threads, which takes longer than their jobs. Pass null when the
// engine is destroyed.
void setThreadlessJobSystem(const utils::JobSystem*);
