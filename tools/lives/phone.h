#pragma once
#include <cstdint>
#include <filesystem>
#include <sys/types.h>

// Starts a simulated phone: a separate process that runs the whole game. Returns 0 if the process cannot be
// started.
//
// `wire` is the phone's end of a pair of sockets. Through the other end, the caller sends commands, and the
// time up to which the phone's clock may run. The file connection.json must lie beside the folder `home`.
pid_t startPhone(int wire, const std::filesystem::path& home, double utc, uint64_t seed);

// Call it first in `main()`: in a process from startPhone(), it runs the simulated phone and never returns.
void runPhoneIfStartedAsOne(int count, char** words);
