#include "core/files/persistent_storage.h"

#include "engine/formats/cryptography.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/secrets.h"

namespace {
constexpr std::string_view encryptedMark = "encrypted 1\n";
std::string key() { return installationSecret("files", 32); }
}  // namespace

std::filesystem::path persistentPath(const std::filesystem::path& filename) {
  return homeFolder() / "SaveData" / filename;
}

bool SaveToPersistentStorage(std::string_view content, const std::filesystem::path& filename, bool encrypt,
                             bool overwrite) {
  const auto path = persistentPath(filename);
  try {
    if (!overwrite && std::filesystem::exists(path)) return false;
    writeFile(path, encrypt ? std::string(encryptedMark) + seal(content, key()) : std::string(content));
    return true;
  } catch (const std::exception& e) {
    logError("cannot save " + path.string() + ": " + e.what());
    return false;
  }
}

std::optional<std::string> LoadFromPersistentStorage(const std::filesystem::path& filename,
                                                     bool isEncrypted) {
  const auto path = persistentPath(filename);
  try {
    const auto bytes = readFileIfAny(path);
    if (!bytes || !isEncrypted) return bytes;
    if (!bytes->starts_with(encryptedMark)) throw std::runtime_error("somebody has replaced it");
    return unseal(std::string_view(*bytes).substr(encryptedMark.size()), key());
  } catch (const std::exception& e) {
    logError("cannot load " + path.string() + ": " + e.what());
    return {};
  }
}
