#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/content/resources.h"

namespace server {
// A file that replaces the game's tables, texts or catalogue of products, without a new version of the game.
//
// The file is in the folder downloads/ beside the server's database. Its name is for example
// "balancing_data-1.0.2.json", "localisation-1.0.2.json" or "ProductCatalogue.json".
struct SentFile {
  // All three are empty if there is no usable file. The game then uses its own content.
  std::string name, version, bytes;
  std::string hash = {};  // SHA-256 of `bytes`, in hexadecimal digits; stored because every game requests it
  uint32_t crc = 0;       // CRC-32 of `bytes`
};
struct SentFiles {
  SentFile tables, texts, catalogue;
  // The game's content with the usable tables and texts from the folder downloads/; null if that folder has
  // none.
  std::shared_ptr<Resources> content;
};

// Returns the newest usable tables, texts and catalogue. Calls `tell` with a line for each problem.
SentFiles findNewestDownloads(const std::filesystem::path& folder,
                              const std::function<void(std::string)>& tell);

// Returns the problems that the server would report if it used this file or folder; empty if there are none.
std::vector<std::string> problemsWithDownloads(const std::filesystem::path& fileOrFolder);
}  // namespace server
