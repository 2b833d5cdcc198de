#include "engine/system/secrets.h"

#include <optional>
#include <utility>

#include "engine/formats/cryptography.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace {
// Returns the secret in the file; none if the file is missing or damaged. Renames a damaged file.
std::optional<std::string> readSecret(const std::filesystem::path& file, size_t byteCount) {
  auto bytes = readFileIfAny(file);
  if (!bytes) return {};
  const std::string secret = bytes->substr(0, byteCount);
  // A checksum follows the secret, except in the oldest files.
  if (secret.size() == byteCount &&
      (bytes->size() == byteCount || bytes->substr(byteCount) == rawSha256(secret)))
    return secret;
  logError(file.string() + " is damaged: it is now " + renameDamaged(file).string());
  return {};
}
}  // namespace

std::string installationSecret(std::string_view name, size_t byteCount) {
  return loadOrCreateSecret(homeFolder() / "secrets", name, byteCount);
}

// Returns the secret with this name, and creates it if there is none.
std::string loadOrCreateSecret(const std::filesystem::path& folder, std::string_view name, size_t byteCount) {
  const auto file = folder / name;
  // Keep a copy: without the secret, everything that is encrypted with it would be lost.
  const auto copy = std::filesystem::path(file) += ".copy";
  const auto first = readSecret(file, byteCount), second = readSecret(copy, byteCount);
  const std::string secret = first ? *first : second ? *second : randomBytes(byteCount);
  for (auto& [place, known] : {std::pair{file, first}, {copy, second}}) {
    if (known != secret) writeSecretFile(place, secret + rawSha256(secret));
  }
  return secret;
}
