#pragma once
#include <filesystem>

#include "online/connection.h"

// A phone with the whole game in it, in a process of its own. It does what the world tells it at this end of
// the wire, and its clock goes as far as the world lets it.
[[noreturn]] void livePhone(int end, const std::filesystem::path& home, double utc, uint64_t seed,
                            const online::Connection&);
