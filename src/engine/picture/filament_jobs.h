#pragma once

namespace utils {
class JobSystem;
}

// Stops Filament from waking helper threads. Pass null once the engine is gone.
void setThreadlessJobSystem(const utils::JobSystem*);
