#pragma once

// Takes the lock `name` of the home folder. Only one program at a time can have it: returns false if another
// one does. The lock ends with this program, even after a crash.
bool lockHome(const char* name);
