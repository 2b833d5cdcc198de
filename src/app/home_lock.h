#pragma once

// Takes the lock `name` of the home folder until the program ends. Returns false if another program has it.
bool takeHomeLock(const char* name);
