#include "core/files/io_util.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/secrets.h"

namespace {
constexpr std::string_view encryptedMark = "encrypted 1\n";
// Returns the key with which this installation encrypts its files.
const std::string& fileEncryptionKey() {
  // Cache the encryption key: reading it from the disk could delay a frame of the fight.
  static std::pair<std::filesystem::path, std::string> known;
  if (known.first != homeFolder()) known = {homeFolder(), installationSecret("files", 32)};
  return known.second;
}
std::string encrypted(std::string_view content) {
  return std::string(encryptedMark) + encryptAndSign(content, fileEncryptionKey());
}

std::string& serverFolder() {
  static std::string folder;  // folder of the current server; empty until a server is chosen
  return folder;
}
}  // namespace

void useServerFolder(std::string_view server) {
  constexpr size_t letters = 12;
  // Each server gets a folder of its own, because the player's files have the same names for all servers.
  serverFolder() = toHex(rawSha256(server)).substr(0, letters);
}
std::filesystem::path perServerPath(const std::filesystem::path& filename) {
  return homeFolder() / "SaveData" / serverFolder() / filename;
}
Preferences& perServerPreferences() {
  static std::optional<Preferences> current;
  const auto file = perServerPath("preferences.json");
  if (!current || current->file() != file) current.emplace(file);
  return *current;
}

namespace IOUtil {
namespace {
constexpr int redGreenBlueAlpha = 4;
struct RawTextureMetaData {
  int Width = 0, Height = 0, TextureFormat = redGreenBlueAlpha;
  bool Mipmap = false;
  FIELDS(Width, Height, TextureFormat, Mipmap)
};
std::filesystem::path metaFileOf(std::filesystem::path picture) { return picture += ".meta"; }
}  // namespace

bool SaveToPersistentStorage(std::string_view content, const std::filesystem::path& filename, bool encrypt,
                             bool overwrite) {
  const auto path = perServerPath(filename);
  try {
    if (!overwrite && std::filesystem::exists(path)) return false;
    writeFile(path, encrypt ? encrypted(content) : std::string(content));
    return true;
  } catch (const std::exception& e) {
    logError("cannot save " + path.string() + ": " + e.what());
    return false;
  }
}

bool saveEncryptedInBackground(std::string_view content, const std::filesystem::path& filename) {
  try {
    writeInBackground(perServerPath(filename), encrypted(content));
    return true;
  } catch (const std::exception& e) {
    logWarning(filename.string() + " could not be saved in the background: " + e.what());
    return false;
  }
}

std::optional<std::string> LoadFromPersistentStorage(const std::filesystem::path& filename,
                                                     bool isEncrypted) {
  const auto path = perServerPath(filename);
  try {
    // Read the key first, even if there is no file yet: that creates a new key now, and not during a fight.
    const std::string secret = isEncrypted ? fileEncryptionKey() : "";
    waitForWrites();
    const auto bytes = readFileIfAny(path);
    if (!bytes || !isEncrypted) return bytes;
    if (!bytes->starts_with(encryptedMark)) throw std::runtime_error("it should be encrypted, but is not");
    return decryptAndVerify(std::string_view(*bytes).substr(encryptedMark.size()), secret);
  } catch (const std::exception& e) {
    logError("cannot load " + path.string() + ": " + e.what());
    return {};
  }
}

bool SaveRawTextureToPersistentStorage(const Pixels& picture, const std::filesystem::path& filename,
                                       bool overwrite) {
  const RawTextureMetaData measures{.Width = picture.width, .Height = picture.height};
  return SaveToPersistentStorage(toJson(measures).text(), metaFileOf(filename), true, overwrite) &&
         SaveToPersistentStorage({reinterpret_cast<const char*>(picture.rgba.data()), picture.rgba.size()},
                                 filename, true, overwrite);
}

std::optional<Pixels> LoadRawTextureFromPersistentStorage(const std::filesystem::path& filename) {
  const auto text = LoadFromPersistentStorage(metaFileOf(filename)),
             bytes = LoadFromPersistentStorage(filename);
  if (!text || !bytes) return {};
  const auto measures = fromJson<RawTextureMetaData>(readJson(*text));
  Pixels picture;
  picture.width = measures.Width;
  picture.height = measures.Height;
  picture.rgba.assign(bytes->begin(), bytes->end());
  const bool fits = measures.Width > 0 && measures.Height > 0 &&
                    measures.TextureFormat == redGreenBlueAlpha &&
                    bytes->size() == size_t(measures.Width) * size_t(measures.Height) * 4;
  if (fits) return picture;
  logError("cannot load " + perServerPath(filename).string() + ": its size is not the one in its .meta file");
  return {};
}
}  // namespace IOUtil
