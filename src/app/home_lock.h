#pragma once

// Locks the home folder for this program until it ends, even if it crashes. Returns false if another program
// has the lock of this name.
bool lockHome(const char* name);
