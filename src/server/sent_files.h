#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/content/resources.h"

// Archives that take the place of the game's own tables and texts without a new version. They lie in the
// folder downloads/ beside the server's memory: "balancing_data-1.0.2.json" and "localisation-1.0.2.json".
namespace server {
struct SentFile {
  std::string name, version, bytes;  // all empty if there is none
  std::string hash = {};             // of the bytes, in hexadecimal digits; whoever comes asks for both
  uint32_t crc = 0;
};
struct SentFiles {
  SentFile tables, texts, catalogue;
  std::shared_ptr<Resources> content;  // with both in it; none if all is built in
};

// Of each kind the highest version that can be used. `tell` hears a line for all that cannot.
SentFiles readSentFiles(const std::filesystem::path& folder, const std::function<void(std::string)>& tell);

// The same lines for one file, as if it were the newest, or for a whole folder.
std::vector<std::string> problemsWith(const std::filesystem::path& fileOrFolder);
}  // namespace server
