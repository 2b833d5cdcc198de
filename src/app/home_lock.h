#pragma once

// Locks the home folder until this program ends or crashes, so that no other program can use it for the same
// purpose `name`. Returns false if another program has this lock.
bool lockHome(const char* name);
