#include "engine/system/secrets.h"

#include "engine/formats/cryptography.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

std::string installationSecret(std::string_view name, size_t size) {
  const auto file = homeFolder() / "secrets" / name;
  if (auto bytes = readFileIfAny(file)) {
    if (bytes->size() == size) return *bytes;
    logError(file.string() + " is damaged and begins anew: it is now " + setAside(file).string());
  }
  const std::string bytes = randomBytes(size);
  writeSecretFile(file, bytes);
  return bytes;
}
