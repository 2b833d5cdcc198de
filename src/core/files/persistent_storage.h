#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/png.h"
#include "engine/system/preferences.h"

// Chooses the folder for the player's files, which differs for each server.
void useServerFolder(std::string_view server);
std::filesystem::path persistentPath(const std::filesystem::path& filename);
// Returns the player's settings on this server, not those of the device.
Preferences& serverPreferences();

// An encrypted file can be loaded only by the installation that has written it.

// Writes a file, and returns whether it has been written.
bool SaveToPersistentStorage(std::string_view content, const std::filesystem::path& filename,
                             bool encrypt = true, bool overwrite = true);
// Returns the content of a file; none if it is missing or damaged.
std::optional<std::string> LoadFromPersistentStorage(const std::filesystem::path& filename,
                                                     bool isEncrypted = true);
// Like SaveToPersistentStorage(), but in the background, and unsafe in a power cut.
bool saveEncryptedInBackground(std::string_view content, const std::filesystem::path& filename);

// Saves the pixels and the size of an image in two files. Only tests use it.
bool SaveRawTextureToPersistentStorage(const Pixels&, const std::filesystem::path& filename,
                                       bool overwrite = true);
std::optional<Pixels> LoadRawTextureFromPersistentStorage(const std::filesystem::path& filename);
