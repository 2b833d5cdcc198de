#pragma once
#include <cstdint>
#include <filesystem>
#include <sys/types.h>

// A phone with the whole game in it, in a process of its own. It does what the world tells it at the other
// end of the wire, and its clock goes as far as the world lets it. The server's connection lies beside its
// home.
//
// It is this program anew, not a copy of a process in which the server's threads hold locks: nobody would
// open them in the copy. Gives 0 if none can be started.
pid_t startPhone(int wire, const std::filesystem::path& home, double utc, uint64_t seed);

// The words of a program that is such a phone: then it lives, and doesn't come back.
void liveIfPhone(int count, char** words);
