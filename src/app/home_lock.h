#pragma once

// Takes this lock of the home folder; returns false if another program has it.
bool lockHome(const char* name);
