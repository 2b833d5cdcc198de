#pragma once
#include <cstdint>
#include <filesystem>
#include <sys/types.h>

// Starts a phone: a process with the whole game in it. Through the socket `wire`, this process sends it
// commands and the time up to which its clock may run. The server's connection file must lie beside the
// folder `home`. Returns 0 if the process cannot be started.
//
// The new process runs this program from its start. After a mere fork(), it would have copies of locks that
// the server's threads hold, and nobody would ever release them.
pid_t startPhone(int wire, const std::filesystem::path& home, double utc, uint64_t seed);

// Call it first in `main()`. In a process that startPhone() has started, this function runs the simulated
// phone and never returns. In all others it does nothing.
void runPhoneIfStartedAsOne(int count, char** words);
