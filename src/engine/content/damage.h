#pragma once
#include <filesystem>

// Logs the exception that says what is wrong with a file of content/. Call it where that is caught. Each file
// is logged once, however often the game needs it. Any thread may call this.
void logDamagedFile(const std::filesystem::path&);
