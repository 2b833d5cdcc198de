#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/content/resources.h"

// Archives that replace the game's own tables and texts without a new version of the game. They are in the
// folder downloads/ beside the server's database: "balancing_data-1.0.2.json" and "localisation-1.0.2.json".
namespace server {
struct SentFile {
  std::string name, version, bytes;  // all empty if there is none
  // SHA-256 of `bytes` in hexadecimal digits, and their CRC-32. Both are computed once, because every game
  // that comes asks for them.
  std::string hash = {};
  uint32_t crc = 0;
};
struct SentFiles {
  SentFile tables, texts, catalogue;
  std::shared_ptr<Resources> content;  // the game's content with both files in it; none: neither is used
};

// Returns the newest usable file of each kind. Calls `tell` with a line for everything that cannot be used.
SentFiles readSentFiles(const std::filesystem::path& folder, const std::function<void(std::string)>& tell);

// Returns the problems of a folder, as readSentFiles() would report them, or of one file as if it were the
// newest.
std::vector<std::string> problemsWith(const std::filesystem::path& fileOrFolder);
}  // namespace server
