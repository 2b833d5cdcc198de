#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/content/resources.h"

// Files that replace the game's tables, texts and catalogue of products without a new version of the game.
//
// They are in the folder downloads/ beside the server's database: "balancing_data-1.0.2.json",
// "localisation-1.0.2.json" and "ProductCatalogue.json".
namespace server {
struct SentFile {
  // All three are empty if downloads/ has no usable file of this kind. The game's own content is then used.
  std::string name, version, bytes;
  // SHA-256 of `bytes`, in hexadecimal digits. Every game requests this hash and `crc`, the CRC-32 of
  // `bytes`, so both are computed only once.
  std::string hash = {};
  uint32_t crc = 0;
};
struct SentFiles {
  SentFile tables, texts, catalogue;
  // The game's content, with the tables and texts from the folder downloads/ in place of the built-in ones.
  // Null if that folder has neither.
  std::shared_ptr<Resources> content;
};

// Returns the newest usable file of each kind: tables, texts and catalogue of products. Calls `tell` with a
// line for everything that cannot be used.
SentFiles findNewestDownloads(const std::filesystem::path& folder,
                              const std::function<void(std::string)>& tell);

// Returns the problems of the files in a folder, as findNewestDownloads() would report them. If the path is
// one file, checks it as if it were the newest.
std::vector<std::string> problemsWithDownloads(const std::filesystem::path& fileOrFolder);
}  // namespace server
