#pragma once
#include <filesystem>

// For whoever catches what is wrong with a file of content/, as after a full disk: it costs that file alone,
// and is told once, however often it is wanted. Any thread may tell.
void logDamagedFile(const std::filesystem::path&);
