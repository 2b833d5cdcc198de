#pragma once
#include <cstdint>
#include <filesystem>
#include <sys/types.h>

// Starts the game in a new process; returns 0 if that fails.
pid_t startPhone(int wire,                           // the phone's end of a pair of sockets
                 const std::filesystem::path& home,  // the file connection.json must lie beside this folder
                 double utc, uint64_t seed);

// Call this first in main(): processes from startPhone() never return from it.
void runPhoneIfStartedAsOne(int count, char** words);
