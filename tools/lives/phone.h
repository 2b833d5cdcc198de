#pragma once
#include <cstdint>
#include <filesystem>
#include <sys/types.h>

// Starts a phone: a process with the whole game in it. The socket `wire` connects it to this process, which
// tells it what to do and how far its clock may go. The server's connection file must lie beside the folder
// `home`. Returns 0 if the process cannot be started.
//
// The process starts this program again. A mere fork() would copy locks that threads of the server hold, and
// nobody would ever release them in the copy.
pid_t startPhone(int wire, const std::filesystem::path& home, double utc, uint64_t seed);

// Call it first in `main()`. In a process that startPhone() has started, this function runs the simulated
// phone and never returns. In all others it does nothing.
void runPhoneIfStartedAsOne(int count, char** words);
