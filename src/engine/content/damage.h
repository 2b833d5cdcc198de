#pragma once
#include <filesystem>

// Logs the exception that is being handled, which says what is wrong with a file of content/. Call it inside
// `catch`. Each file is logged once, however often the game needs it. Any thread may call this.
void logCaughtFileError(const std::filesystem::path&);
