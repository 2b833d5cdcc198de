#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/content/resources.h"

namespace server {
// A file in downloads/ that replaces the game's tables, texts or catalogue.
struct SentFile {
  // All three are empty if downloads/ has no usable file of this kind.
  std::string name, version, bytes;
  std::string hash = {};  // SHA-256 of `bytes`, in hexadecimal digits; stored because every game requests it
  uint32_t crc = 0;       // CRC-32 of `bytes`
};
struct SentFiles {
  SentFile tables, texts, catalogue;
  // The game's content with the tables and texts from downloads/; null if that folder has neither.
  std::shared_ptr<Resources> content;
};

// Returns the newest usable files, and reports problems to `tell`.
SentFiles findNewestDownloads(const std::filesystem::path& folder,
                              const std::function<void(std::string)>& tell);

// Returns what findNewestDownloads() would report about this folder or file.
std::vector<std::string> problemsWithDownloads(const std::filesystem::path& fileOrFolder);
}  // namespace server
