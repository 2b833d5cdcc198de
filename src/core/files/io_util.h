#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/png.h"
#include "engine/system/preferences.h"

// Chooses the folder for the player's files. Each server has a folder of its own.
void useServerFolder(std::string_view server);
std::filesystem::path perServerPath(const std::filesystem::path& filename);
// Returns the settings that belong to the player on this server. preferences() returns those of the device.
Preferences& perServerPreferences();

// ---- Saving and loading files. Only the installation that has encrypted a file can load it, and only if
// nobody has changed the file

namespace IOUtil {
// Writes a file. Returns false if that fails, or if the file exists and `overwrite` is false.
bool SaveToPersistentStorage(std::string_view content, const std::filesystem::path& filename,
                             bool encrypt = true, bool overwrite = true);
// Returns the content of a file, or none if the file is missing, damaged, or not encrypted as expected.
std::optional<std::string> LoadFromPersistentStorage(const std::filesystem::path& filename,
                                                     bool isEncrypted = true);
// Encrypts `content`, then writes it to a file in the background. Returns false if the encryption fails. Use
// this only for data that is also kept elsewhere: a power cut can undo the write.
bool saveEncryptedInBackground(std::string_view content, const std::filesystem::path& filename);

// Saves an image without compression, and its size in a second file, NAME.meta. Only tests use it.
bool SaveRawTextureToPersistentStorage(const Pixels&, const std::filesystem::path& filename,
                                       bool overwrite = true);
std::optional<Pixels> LoadRawTextureFromPersistentStorage(const std::filesystem::path& filename);
}  // namespace IOUtil
